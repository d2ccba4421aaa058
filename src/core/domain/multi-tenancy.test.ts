/*
 * Drives the whole start of a domain through the real services, with only the HTTP backend
 * replaced. A test begins a call without awaiting it, picks up the request that the call has sent,
 * answers it with an enciphered reply, and then looks at storage, events and the page. Replies
 * have to come in the order in which the code asks: switches first, then languages, access or
 * coupon. What is stored outlives a reset of the TestBed, which is how a second start of the app
 * is played.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '@/environments/environment';
import { clientServerEncrypt } from '@/wire/client-server-cipher';
import { ApiService } from '../server/api-service';
import { enAppSession } from '../session/app-session';
import { EncryptedStorage } from '../session/encrypted-storage';
import { Events, type AppTopics } from '../events';
import { MultiTenancy } from './multi-tenancy';

/**
 * A timer fires only after the promise callbacks already queued, so chains of awaits get as far as
 * their next request or end.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

const options = (switches: Record<string, string>) =>
  JSON.stringify(
    Object.entries(switches).map(([SwitchKey, SwitchValue]) => ({
      SwitchKey,
      SwitchName: SwitchKey,
      SwitchValue,
    })),
  );

/**
 * Coupons are enciphered with another key than switches, hence the parameter; `readReply` must be
 * given the matching one.
 */
const reply = (rows: unknown[], key = environment.switchOptionsKey) =>
  clientServerEncrypt(JSON.stringify(rows), key.slice(0, 16));

/**
 * The empty `BrowseOptions` is dropped before parsing, and the groups left out here parse as null,
 * so lookups have to cope with both. Switches passed in override the radio button defaults, being
 * spread last.
 */
const domain = (switches: Record<string, string> = {}) =>
  reply([
    {
      DomainID: 7,
      LastUpdatedDateTime: '2027-01-01',
      TextBoxOptions: options({ txtAPPID: 'own-id', txtAPPKEY: 'own-key' }),
      BrowseOptions: '',
      RadioButtonOptions: options({
        rbtBusinessModel: 'B2B',
        rbtRequestMode: 'HTTP',
        ddlSelectDefaultLanguage: 'Norwegian',
        ...switches,
      }),
    },
  ]);

function start() {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([{ path: '**', children: [] }]),
      provideTranslateService(),
    ],
  });
  const http = TestBed.inject(HttpTestingController);
  const heard: unknown[] = [];
  // Subscribed before `MultiTenancy` is created, and into one list, so that the order across
  // topics can be checked too.
  for (const topic of ['switchProtocol', 'switchDomainModel', 'domainLoaded'] as const) {
    TestBed.inject(Events).subscribe(topic, (value: AppTopics[typeof topic]) =>
      heard.push([topic, value]),
    );
  }
  return {
    tenancy: TestBed.inject(MultiTenancy),
    storage: TestBed.inject(EncryptedStorage),
    api: TestBed.inject(ApiService),
    heard,
    /** The request that is under way, by a part of its path. */
    async asked(path: string) {
      await settle();
      // `expectOne` also fails on two matching requests, so each use proves that nothing was asked
      // twice.
      return http.expectOne(({ url }) => url.includes(path));
    },
    http,
  };
}

describe('the domain', () => {
  beforeEach(() => localStorage.clear());

  it('is loaded once for all who ask, stored whole, and signs from then on', async () => {
    const { tenancy, storage, api, heard, asked } = start();
    // Both calls come before any answer, so the second finds the first one's promise in
    // `firstStarts` under the same address ''.
    const both = Promise.all([tenancy.initMultiTenancy(), tenancy.initMultiTenancy()]);
    (await asked('SwitchOptions_v2')).flush(domain());
    expect(await both).toEqual(['7', '7']);

    expect(storage.read(enAppSession.domainProtoCol)).toBe('http://');
    expect([api.DomainID, api.apiId, api.apiSecretKey]).toEqual(['7', 'own-id', 'own-key']);
    // No `domainLoaded` here: only a start from a stored domain publishes it.
    expect(heard).toEqual([
      ['switchProtocol', 'http:'],
      ['switchDomainModel', 'b2b'],
    ]);

    const languages = await asked('GetLanguageDetails?DomainID=7');
    expect(languages.request.headers.get('authorization')).toContain(':7:own-id:');
    languages.flush([
      { Language_Name: 'English', Language_Code: 'en' },
      { Language_Name: 'Norwegian', Language_Code: 'nb_NO' },
    ]);
    await settle();
    expect(storage.read(enAppSession.defaultLanguage)).toBe('nb_NO');
  });

  it('asks for nothing when it starts again, and says when it is there', async () => {
    const first = start();
    const loaded = first.tenancy.initMultiTenancy();
    (await first.asked('SwitchOptions_v2')).flush(domain());
    await loaded;
    // An empty list is stored as "[]", which is not an empty text, so the second start doesn't ask
    // for languages again.
    (await first.asked('GetLanguageDetails')).flush([]);
    await settle();
    TestBed.resetTestingModule();

    const { tenancy, heard, http } = start();
    expect(await tenancy.initMultiTenancy()).toBe('7');
    expect(tenancy.currentDomainModel).toBe('b2b');
    // `domainLoaded` is published by a timer of 100 ms, later than the promise resolves.
    await vi.waitFor(() =>
      expect(heard).toEqual([
        ['switchDomainModel', 'b2b'],
        ['domainLoaded', '7'],
      ]),
    );
    http.verify();
  });

  it('asks again for languages that did not come, and takes none with a code of several words', async () => {
    const first = start();
    const loaded = first.tenancy.initMultiTenancy();
    (await first.asked('SwitchOptions_v2')).flush(domain());
    await loaded;
    // A failed request stores nothing, and the missing `languageMaster` is what makes the next
    // start ask.
    (await first.asked('GetLanguageDetails')).flush('', { status: 500, statusText: 'Failed' });
    TestBed.resetTestingModule();

    const { tenancy, storage, asked } = start();
    await tenancy.initMultiTenancy();
    (await asked('GetLanguageDetails?DomainID=7')).flush([
      { Language_Name: 'English', Language_Code: 'en   ' },
      { Language_Name: 'Norwegian', Language_Code: 'nb_NO ' },
      { Language_Name: 'Klingon', Language_Code: 'not known' },
    ]);
    await settle();
    expect(storage.read(enAppSession.defaultLanguage)).toBe('nb_NO');
    const stored = JSON.parse(storage.read(enAppSession.languageMaster)!) as object[];
    expect(stored).toMatchObject([{ Language_Code: 'en' }, { Language_Code: 'nb_NO' }]);
  });

  it('knows when it signs with another key than the stored one', async () => {
    const { tenancy, asked } = start();
    const loaded = tenancy.initMultiTenancy();
    (await asked('SwitchOptions_v2')).flush(domain());
    await loaded;
    // `hasNewKey` compares without storing, so the second round is still measured against
    // "own-key".
    for (const [txtAPPKEY, isNew] of [
      ['own-key', false],
      ['new-key', true],
    ] as const) {
      const answer = tenancy.hasNewKey();
      (await asked('SwitchOptions_v2')).flush(domain({ txtAPPKEY }));
      expect(await answer).toBe(isNew);
    }
  });

  it('is asked for three times when the server fails or is silent, and then says so', async () => {
    // Only intervals are faked; `settle` needs a real `setTimeout`, or `asked` would hang.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    const report = vi.spyOn(console, 'error').mockReturnValue();
    const { tenancy, asked, http } = start();
    // The expectation is attached before the failure happens, so the rejection never goes
    // unhandled.
    const failure = expect(tenancy.initMultiTenancy()).rejects.toThrow('DOMAIN_NOT_LOADED');
    // One first attempt and two retries make three: two are answered with status 500 here, the
    // third stays silent until the clock is moved on 30 seconds.
    for (let attempt = 0; attempt < 2; attempt++) {
      (await asked('SwitchOptions_v2')).flush('secret', { status: 500, statusText: 'Failed' });
    }
    await asked('SwitchOptions_v2');
    vi.advanceTimersByTime(30_000);
    vi.useRealTimers();
    await failure;
    await settle();
    // A fourth request would still be open and fail this.
    http.verify();
    expect(report).toHaveBeenCalledOnce();
    expect(String(report.mock.calls)).not.toContain('secret');
    expect(document.querySelector('#startFailure button')).not.toBeNull();

    // The failed start has left `firstStarts`, so this call loads anew. `retriesLeft` stays at 0,
    // which gives it a single attempt.
    const again = tenancy.initMultiTenancy();
    (await asked('SwitchOptions_v2')).flush(domain());
    expect(await again).toBe('7');
    expect(document.querySelector('#startFailure')).toBeNull();
  });

  it('is forgotten when the server knows none at the address from a link', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    localStorage.setItem('domainurl', 'gone.test');
    const { tenancy, asked } = start();
    const failure = expect(tenancy.initMultiTenancy()).rejects.toThrow('DOMAIN_UNKNOWN');
    // An empty list is a valid answer that names no domain, so it ends the start at once instead
    // of using up retries.
    (await asked(`DomainURL=${btoa('gone.test')}`)).flush(reply([]));
    await failure;
    expect(localStorage.getItem('domainurl')).toBeNull();
  });

  it('lets only the server open an office-only one', async () => {
    const refusal = vi.fn();
    vi.stubGlobal('AccessNotAllowed', refusal);
    const { tenancy, asked } = start();
    const opened = vi.fn();
    // After a refusal this promise never settles; awaiting it would hang the test, so `opened`
    // records whether it resolved.
    void tenancy.initMultiTenancy().then(opened);
    (await asked('SwitchOptions_v2')).flush(domain({ rbtAllowUserAccessOverInternet: 'No' }));
    (await asked('ValidateClientAccess?DomainID=7')).flush(false);
    await settle();
    expect(refusal).toHaveBeenCalledWith('');
    expect(opened).not.toHaveBeenCalled();

    // A lost answer takes nothing from whoever is in.
    refusal.mockClear();
    // The order matters: true sets `isLetIn`, and only then does null, an answer that says
    // nothing, still let the user in. With null first the page would be refused.
    for (const answer of [true, null]) {
      const again = tenancy.validateClientAccess_FromServer();
      (await asked('ValidateClientAccess?DomainID=7')).flush(answer);
      expect(await again).toBe('7');
    }
    expect(refusal).not.toHaveBeenCalled();
  });

  it('puts its look on the page once, its responsive rules last', async () => {
    const { tenancy } = start();
    document.head.innerHTML = '';
    tenancy.renderdomainTheme('7');
    tenancy.renderdomainTheme('7');
    // Without this the call for domain 8 would return early, as the second one for 7 does. With
    // it, the sheets of 7 are removed before those of 8 are added.
    tenancy.isDomainCssLoaded = false;
    tenancy.renderdomainTheme('8');
    const sheets = [...document.head.querySelectorAll('link')].map((link) =>
      link.getAttribute('href')?.replace(/\?timestamp=\w+GMT$/, ''),
    );
    const custom = './assets/8/CSS/custom';
    expect(sheets).toEqual([
      `${custom}/responsive.css`,
      `${custom}/style.css`,
      `${custom}/responsive.css`,
    ]);
  });

  it('describes its page once, however often it is asked to', async () => {
    const { tenancy } = start();
    await tenancy.getMetaTagsBind();
    await tenancy.getMetaTagsBind();
    expect(document.querySelectorAll('meta[name=keywords], meta[name=description]').length).toBe(2);
  });

  it('takes the coupon of an address, whatever it holds, and forgets it with an empty one', async () => {
    const { tenancy, storage, asked } = start();
    const router = TestBed.inject(Router);
    const partner = () =>
      [enAppSession.thirdPartyName, enAppSession.arn].map((key) => storage.read(key));
    // Not awaited, as it can't finish before the switches are answered below. It has to come
    // before the navigation, since it starts watching the address for coupons.
    void tenancy.initMultiTenancy();
    await router.navigateByUrl(`/?couponcode=${storage.encrypt('x&DomainID=8')}`);
    // The coupon waits for `isAppInitialized`, so its request appears only once the domain is
    // loaded.
    (await asked('SwitchOptions_v2')).flush(domain());
    const userMaster = (objectDataValue: string) => ({ objectType: 'USERMASTER', objectDataValue });
    // The "&" and "=" of the coupon are escaped, so it stays one value and the query keeps its
    // single `DomainID` of 7. Of the two USERMASTER objects the later overwrites `arn`, hence "2".
    (await asked('GetCouponCode?DomainID=7&CouponCode=x%26DomainID%3D8')).flush(
      reply(
        [{ couponCode: 'acme', couponObjects: [userMaster('1'), userMaster('2')] }],
        environment.couponKey,
      ),
    );
    await settle();
    expect(partner()).toEqual(['acme', '2']);

    // An address without the parameter gives null, which is filtered out and keeps the partner; an
    // empty parameter gives '' and clears it.
    await router.navigateByUrl('/elsewhere');
    expect(partner()).toEqual(['acme', '2']);
    await router.navigateByUrl('/elsewhere?couponcode=');
    expect(partner()).toEqual(['', '']);
  });
});
