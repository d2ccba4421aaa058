import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type Observable, retry } from 'rxjs';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { cipherKey, clientServerDecrypt } from '@/wire/client-server-cipher';
import { ApiService } from './api-service';
import { LateAnswer } from './late-answer';
import { enAppSession } from '../session/app-session';
import { EncryptedStorage } from '../session/encrypted-storage';

let api: ApiService;
let http: HttpTestingController;
let storage: EncryptedStorage;

function start(providers: Provider[] = []) {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), ...providers],
  });
  api = TestBed.inject(ApiService);
  http = TestBed.inject(HttpTestingController);
  storage = TestBed.inject(EncryptedStorage);
}

beforeEach(() => localStorage.clear());

describe('the REST client', () => {
  beforeEach(() => start());
  afterEach(() => http.verify());

  const send = (method: 'get' | 'post', path: string, body?: unknown) => {
    (method === 'get' ? api.get(path) : api.post(path, body)).subscribe();
    const { request } = http.expectOne(() => true);
    const fields = request.headers.get('authorization')!.split(':');
    return { request, fields };
  };

  it('sends all headers before anybody has signed in, the empty ones too', () => {
    const { request, fields } = send('get', 'v1/a?Name=a%2520b+C');
    expect(request.urlWithParams).toBe(`${environment.apiurl}/v1/a?Name=a%2520b+C`);
    expect(fields.slice(0, 3)).toEqual(['amx ', environment.domainID, environment.apiId]);
    expect(fields[5]).toBe('');
    expect(fields[6]).toBe(request.headers.get('X-XSRF-TOKEN'));
    for (const name of ['CouponCode', 'LPID', 'userdomainId', 'userdevice']) {
      expect(request.headers.get(name)).toBe('');
    }
  });

  it('sends a query with its keys in their order and each value encoded once', () => {
    api.get('v1/a', { DomainID: 7, Name: 'R&D +/ä', coursecode: '' }).subscribe();
    api.get('v1/a?Flag=x', { DomainID: 7 }).subscribe();
    expect(http.match(() => true).map(({ request }) => request.urlWithParams)).toEqual([
      `${environment.apiurl}/v1/a?DomainID=7&Name=R%26D%20%2B%2F%C3%A4&coursecode=`,
      `${environment.apiurl}/v1/a?Flag=x&DomainID=7`,
    ]);
  });

  it('signs for the learner and the stored organisation', async () => {
    await api.SwitchEnvoirement(false);
    expect(api.apiId).toBe(environment.apiId);
    storage.set(enAppSession.domainID, 77);
    storage.set(enAppSession.apiId, 'their id');
    storage.set(enAppSession.apiSecretKey, 'their key');
    storage.set(enAppSession.UserCode, 'ann');
    storage.set(enAppSession.UserPassWord, 'true');
    storage.set(enAppSession.couponCode, 'SPRING');
    localStorage.setItem('devicedetails', '{"id":1}');
    await api.SwitchEnvoirement(false);

    const { request, fields } = send('post', 'v1/a', { a: 1 });
    const address = `${environment.internalApiurl}/v1/a`;
    const [time, , nonce] = fields.slice(4);
    expect(request.headers.get('authorization')).toBe(
      `amx ${api.getHMAC('their id', 'POST', address, time!, nonce!, 'their key', 'ann', 'true', { a: 1 })}`,
    );
    expect(fields.slice(0, 3)).toEqual(['amx ann', '77', 'their id']);
    expect(request.headers.get('CouponCode')).toBe('SPRING');
    const device = request.headers.get('userdevice')!;
    expect(clientServerDecrypt(device, cipherKey(environment.deviceKey))).toBe('{"id":1}');
  });

  it('signs for the build and nobody what is asked before an organisation is known', () => {
    storage.set(enAppSession.UserCode, 'ann');
    storage.set(enAppSession.UserPassWord, 'secret');
    Object.assign(api, { DomainID: '77', apiId: 'their id', apiSecretKey: 'their key' });
    api.getAsBuild('v1/a').subscribe();
    const { headers } = http.expectOne(() => true).request;
    const [user, domain, id, , time, , nonce] = headers.get('authorization')!.split(':');
    expect([user, domain, id]).toEqual(['amx ', environment.domainID, environment.apiId]);
    api.DomainID = environment.domainID;
    expect(headers.get('authorization')).toBe(
      `amx ${api.getHMAC(environment.apiId, 'GET', `${environment.internalApiurl}/v1/a`, time!, nonce!, environment.apiSecretKey, '', '')}`,
    );
  });

  it('leaves a password without its user out of the signature', () => {
    storage.set(enAppSession.UserPassWord, 'typed');
    const { request, fields } = send('get', 'v1/a');
    const address = `${environment.internalApiurl}/v1/a`;
    const [time, , nonce] = fields.slice(4);
    expect(request.headers.get('authorization')).toBe(
      `amx ${api.getHMAC(api.apiId, 'GET', address, time!, nonce!, api.apiSecretKey, '', '')}`,
    );
  });

  it('sends nothing for a path that cannot be signed, nor to a core API that the build lacks', () => {
    const failed = vi.fn();
    api.get('v1/a?q=100%25').subscribe({ error: failed });
    api.getcore('a').subscribe({ error: failed });
    expect(failed).toHaveBeenCalledTimes(2);
  });

  describe('when an answer comes late', () => {
    const be = (user: string, organisation: string) => {
      storage.set(enAppSession.UserCode, user);
      storage.set(enAppSession.domainID, organisation);
    };
    const heard = (call: Observable<unknown>) => {
      const outcomes: unknown[] = [];
      call.subscribe({
        next: (answer) => outcomes.push(answer),
        error: (failure: unknown) => outcomes.push(failure),
      });
      return outcomes;
    };
    const late = [expect.any(LateAnswer)];

    it.each([
      ['the same learner', ['ann', '7'], ['ann', '7'], ['hers']],
      ['somebody else', ['ann', '7'], ['ben', '7'], late],
      ['nobody', ['ann', '7'], ['', '7'], late],
      ['the same user code elsewhere', ['ann', '7'], ['ann', '8'], late],
      ['somebody who came as a visitor', ['', '7'], ['ben', '7'], ['hers']],
    ])('gives it to %s as it should', (_, [user, place], [next, nextPlace], outcome) => {
      be(user!, place!);
      const outcomes = heard(api.get('v1/a'));
      const request = http.expectOne(() => true);
      be(next!, nextPlace!);
      request.flush('hers');
      expect(outcomes).toEqual(outcome);
    });

    it('gives everybody what is about nobody, and what was asked in the name of its learner', () => {
      be('ann', '7');
      const calls = [
        api.getAsBuild('v1/a'),
        api.getImpersonal('v1/a'),
        api.getExternal('https://example.org/a'),
        api.postAs(api.signer(), 'v1/a'),
      ].map(heard);
      be('ben', '7');
      http.match(() => true).forEach((request) => request.flush('all the same'));
      expect(calls).toEqual(Array(4).fill(['all the same']));
    });

    it('hears no refusal in it, and asks nothing again for the one who has left', () => {
      const refused = vi.fn();
      api.refused.subscribe(refused);
      be('ann', '7');
      const outcomes = heard(api.get('v1/a').pipe(retry(2)));
      const request = http.expectOne(() => true);
      be('ben', '7');
      request.flush('', { status: 401, statusText: 'Unauthorized' });
      expect(outcomes).toEqual(late);
      expect(refused).not.toHaveBeenCalled();
    });
  });

  it('adds nothing to the headers of an outside call', () => {
    api.getExternal('https://example.org/a', { headers: { Authorization: 'x' } }).subscribe();
    expect(http.expectOne('https://example.org/a').request.headers.keys()).toEqual([
      'Authorization',
    ]);
  });
});

describe('the REST client of a phone', () => {
  const build = { ...environment };
  const presentsCertificate = vi.fn();

  beforeEach(() => {
    localStorage.setItem('apiurl', 'https://chosen.example/api');
    localStorage.setItem('apibaseURL', 'https://chosen.example/');
    start([{ provide: Device, useValue: { isPhone: true, presentsCertificate } }]);
  });
  afterEach(() => Object.assign(environment, build));

  it('goes to the address chosen by organisation code, for all readers of the settings', () => {
    expect([api.url, environment.apiurl]).toEqual(Array(2).fill('https://chosen.example/api'));
    expect(environment.apibaseURL).toBe('https://chosen.example/');
  });

  it.each([
    ['the known certificate', 'AB CD', () => Promise.resolve(true), true],
    ['another certificate', 'AB CD', () => Promise.resolve(false), false],
    ['no answer', 'AB CD', () => Promise.reject(new Error('no network')), false],
    ['no fingerprint to compare', null, () => Promise.resolve(true), false],
  ])('in a released build meets %s', async (_, fingerprint, answer, sends) => {
    environment.production = true;
    presentsCertificate.mockImplementation(answer);
    if (fingerprint) storage.set(enAppSession.SSLFingerprint, fingerprint);
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const failed = vi.fn();
    api.get('v1/a').subscribe({ error: failed });
    await vi.waitFor(() =>
      expect(failed.mock.calls.length + http.match(() => true).length).toBe(1),
    );
    expect(failed).toHaveBeenCalledTimes(sends ? 0 : 1);
    expect(log.mock.calls).toEqual(sends ? [] : [['CONNECTION_NOT_SECURE']]);
    log.mockRestore();
  });
});
