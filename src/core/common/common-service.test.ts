/*
 * Runs CommonService in Angular's test injector against a device whose phone flag and network the
 * test decides. `start` builds that setting and returns the service with its storage and two
 * subjects, through which a test loses and regains the network. `storeDomain` writes what the gate
 * waits for. The tests then act through the service and look at its answers, the announced events
 * or the document itself.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { type ConnectionType, Device } from '@/device/device';
import { WebDevice } from '@/device/web-device';
import { enAppSession } from '../session/app-session';
import { CommonService } from './common-service';
import { EncryptedStorage } from '../session/encrypted-storage';
import { Events } from '../events';

/**
 * `connectionType` takes its default from `connection`, so one option sets both the type known at
 * the start and the one told later; passing both lets them differ. Local storage is emptied before
 * anything is injected, so no service starts from what an earlier test left.
 */
function start({
  isPhone = false,
  connection = 'wifi' as ConnectionType,
  connectionType = () => Promise.resolve(connection),
} = {}) {
  localStorage.clear();
  const lost = new Subject<void>();
  const regained = new Subject<void>();
  // Only the phone flag and the network are replaced; the rest, such as `app.facts`, stays that of
  // WebDevice.
  const device = Object.assign(new WebDevice(), {
    isPhone,
    network: { typeAtStart: connection, connectionType, lost, regained },
  });
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      { provide: Device, useValue: device },
    ],
  });
  const storage = TestBed.inject(EncryptedStorage);
  return { common: TestBed.inject(CommonService), storage, lost, regained };
}

/**
 * The switches are stored as a list of groups, here a single one. Called without switches it
 * writes one record, with the key "txtAPPID" and the value "id". The domain's id goes in as the
 * number 7, while the gate gives it back as the text "7".
 */
function storeDomain(storage: EncryptedStorage, switches: Record<string, string> = {}) {
  const group = Object.entries({ txtAPPID: 'id', ...switches }).map(([SwitchKey, SwitchValue]) => ({
    SwitchKey,
    SwitchName: SwitchKey,
    SwitchValue,
  }));
  storage.set(enAppSession.domainID, 7);
  storage.set(enAppSession.DomainObject, JSON.stringify([group]));
}

describe('the gate', () => {
  it('opens for all who wait once a domain is stored, and takes damaged switches for none', async () => {
    const { common, storage } = start();
    // JSON that breaks off in the middle: announcing the domain now must neither throw nor open
    // the gate.
    storage.set(enAppSession.DomainObject, '[{"SwitchKey":');
    const opened = vi.fn();
    const waits = [common.isAppInitialized().then(opened), common.isAppInitialized()];
    common.announceDomain();
    // A timer runs after the promise callbacks already queued, so a gate that had opened wrongly
    // would have called `opened` by now.
    await new Promise((resolve) => setTimeout(resolve));
    expect(opened).not.toHaveBeenCalled();

    storeDomain(storage);
    common.announceDomain();
    expect((await Promise.all(waits))[1]).toBe('7');
    // Somebody who asks after the opening gets the id too, without another announcement.
    expect(await common.isAppInitialized()).toBe('7');
  });
});

describe('a change of the network', () => {
  it.each([
    [true, ['network:offline', 'network:online']],
    [false, []],
  ])('is told once, however often the page frames start (phone: %s)', (isPhone, topics) => {
    const { common, lost, regained } = start({ isPhone });
    const heard: string[] = [];
    const events = TestBed.inject(Events);
    for (const topic of ['network:offline', 'network:online'] as const) {
      events.subscribe(topic, () => heard.push(topic));
    }
    // Three starts must not add up to three listeners, and the second loss below must not be told
    // again: on a phone `heard` ends with one entry for each topic. In a browser the same signals
    // change nothing.
    for (let run = 0; run < 3; run++) common.init();
    lost.next();
    lost.next();
    expect(common.isOnLine()).toBe(!isPhone);
    regained.next();
    expect(common.isOnLine()).toBe(true);
    expect(heard).toEqual(topics);
  });
});

it('knows without a wait that a phone has started without a network', () => {
  // This promise never settles, so the answer can only come from `typeAtStart`, and it has to be
  // there as soon as `init` returns.
  const late = () => new Promise<ConnectionType>(() => undefined);
  const { common } = start({ isPhone: true, connection: 'none', connectionType: late });
  common.init();
  expect(common.isOnLine()).toBe(false);
});

it('tells a phone that started without network when it comes', async () => {
  const { common, storage, regained } = start({ isPhone: true, connection: 'none' });
  storeDomain(storage);
  const announced: string[] = [];
  // Subscribed before `init`, because a Subject doesn't repeat earlier texts to a late listener.
  common.eventAnnouced$.subscribe((text) => announced.push(text));
  common.init();
  await vi.waitFor(() => expect(common.isOnLine()).toBe(false));
  regained.next();
  expect([common.isOnLine(), announced]).toEqual([true, ['sync ElearnLocal Data']]);
});

describe('the main screen', () => {
  // Reads the inline style alone, in document order; an empty text means that nothing hides the
  // element by its own style.
  const display = (selector: string) =>
    [...document.querySelectorAll<HTMLElement>(selector)].map(({ style }) => style.display);

  it('waits behind the loader, and shows the latest page frame', async () => {
    document.body.innerHTML = `<div id="mainloader"></div><div class="parent"></div>
      <div class="parent"><div class="mainScreen"></div></div>`;
    const { common } = start();
    common.showMainUI(false);
    expect(display('.parent, .mainScreen')).toEqual(['none', 'none', 'none']);
    // With this flag set, a call to show the screen must leave it hidden, for the screen that
    // opens next.
    common.isContinueLoading = true;
    common.showMainUI(true);
    await new Promise((resolve) => setTimeout(resolve));
    expect(display('.mainScreen')).toEqual(['none']);
    common.isContinueLoading = false;
    common.showMainUI(true);
    await new Promise((resolve) => setTimeout(resolve));
    // Of two page frames only the last one in the document is shown; the older one stays hidden.
    expect(display('.parent')).toEqual(['none', '']);
    expect(display('.mainScreen')).toEqual(['']);
    // The loader fades over a page that can be used already.
    expect(document.getElementById('mainloader')!.style.pointerEvents).toBe('none');
  });
});

it('notices that the app was updated, once', async () => {
  const { common } = start({ isPhone: true });
  const device = TestBed.inject(Device);
  const facts = await device.app.facts();
  let appVersion = '1.0';
  // The function reads `appVersion` at each call, so changing the variable below is all it takes
  // to update the app.
  device.app.facts = () => Promise.resolve({ ...facts, appVersion });
  const first = [await common.checkAppVersion(), await common.checkAppVersion()];
  appVersion = '1.1';
  // The calls run one after the other. The first finds no earlier version and skips, as does the
  // second with 1.0 again; 1.1 gives "update" once, and after that it is the known version.
  expect([...first, await common.checkAppVersion(), await common.checkAppVersion()]).toEqual([
    'skip',
    'skip',
    'update',
    'skip',
  ]);
});

it('gives search engines the texts of the page, from the file of the domain', async () => {
  const { common, storage } = start();
  storage.set(enAppSession.domainUrl, 'http://acme.test');
  const file = { '/b2c/index': { title: 'Acme', keywords: '', description: 'Learn' } };
  // Two old tags, because an empty `keywords` in the file has to remove every one of them, not
  // just the first.
  document.head.insertAdjacentHTML('beforeend', '<meta name="keywords" content="old" />'.repeat(2));
  const fetched = vi.fn().mockResolvedValue(new Response(JSON.stringify(file)));
  vi.stubGlobal('fetch', fetched);
  // The query is no part of the key: "/b2c/index?from=mail" finds the entry "/b2c/index". The call
  // returns nothing to wait for, hence the polling of the title.
  common.addSEODataFromJSON('/b2c/index?from=mail');
  await vi.waitFor(() => expect(document.title).toBe('Acme'));
  const content = (name: string) =>
    document.querySelector(`meta[name="${name}"]`)?.getAttribute('content');
  // Undefined means that no such tag is left; a tag without content would give null or an empty
  // text.
  expect([content('description'), content('keywords')]).toEqual(['Learn', undefined]);
  // The folder is named by the domain's host, without the scheme of the stored address.
  expect(fetched).toHaveBeenCalledWith('/assets/client/acme.test/seo.json');
  vi.unstubAllGlobals();
});
