/*
 * Runs the LinkedIn page behind a real router, with the server, the dialogs and the navigation
 * replaced. open() enters the page with a given query, as if LinkedIn had just led the member
 * back, and returns the spies and a way to click on. The stored state "s1" is the page's own
 * request, so a query succeeds or fails by whether it carries a code and that state.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { ApiService, AppSessionObject, CommonService, NavigationService } from '@/appservices';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { LinkedInShareComponent } from './linkedin-share.component';

/**
 * Three parts with "seprator" between them. The first test expects the handle of the second part
 * as the author and the third part as the token.
 */
const member = '{"id":"7"}seprator{"elements":[{"handle":"urn:li:person:7"}]}sepratortoken-1';

async function open(query: Record<string, string>, answer = member) {
  const navigate = vi.fn();
  // Just the path with "oauth" gets the answer, and that only when a body was sent; the post
  // itself receives false, which the page doesn't look at.
  const post = vi.fn((path: string, body: unknown) => of(body && path.includes('oauth') && answer));
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: 'report/share', component: LinkedInShareComponent }]),
      provideTranslateService(),
      providePhone(),
      { provide: NavigationService, useValue: { navigate, router: { url: '' } } },
    ],
  });
  const api = TestBed.inject(ApiService);
  // The spies must be in place before the harness creates the page, because entering it already
  // redeems the code.
  vi.spyOn(api, 'post').mockImplementation(post as never);
  vi.spyOn(TestBed.inject(CommonService), 'isAppInitialized').mockResolvedValue(true as never);
  // A list, as the page takes SwitchValue from its first row; "client-1" then turns up as
  // client_id.
  vi.spyOn(TestBed.inject(AppSessionObject), 'getDomainSetting').mockResolvedValue([
    { SwitchValue: 'client-1' },
  ] as never);
  const { person } = TestBed.inject(Device);
  const alert = vi.spyOn(person, 'alert').mockResolvedValue();
  // Says yes unless a test overrules it for one call.
  const confirm = vi.spyOn(person, 'confirm').mockResolvedValue(true);
  const { fixture } = await RouterTestingHarness.create(
    `/report/share?${new URLSearchParams(query)}`,
  );
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const proceed = async () => {
    page.querySelector<HTMLElement>('.btn.main')!.click();
    await fixture.whenStable();
  };
  const sent = (part: string) => post.mock.calls.filter(([path]) => path.includes(part));
  return { page, proceed, sent, alert, confirm, navigate };
}

// What the page would have stored before it left for LinkedIn.
beforeEach(() => sessionStorage.setItem('linkedInShareState', 's1'));
afterEach(() => sessionStorage.clear());

it('posts the text on the screen in the name of whoever has allowed it', async () => {
  // The error is there on purpose: with a code present the page doesn't look at it, and redeems
  // the code all the same.
  const { page, proceed, sent, confirm } = await open({ code: 'c1', state: 's1', error: 'x' });
  // Until the button is free again the member isn't known, and a click would do nothing.
  await vi.waitFor(() => expect(page.querySelector('.blocked')).toBeNull());
  expect(sent('oauth/linkedIn')[0]![1]).toMatchObject({ code: 'c1', client_id: 'client-1' });
  // Overrules one answer, so the first click posts nothing and the second goes through.
  confirm.mockResolvedValueOnce(false);
  await proceed();
  expect(sent('MediaShare')).toEqual([]);
  await proceed();
  await vi.waitFor(() => expect(sent('MediaShare')).toHaveLength(1));
  const [path, form] = sent('MediaShare')[0]!;
  expect(path).toMatch(/\?token=token-1&refDomainID=/);
  // The post travels as JSON text inside a form field, so it has to be parsed before it can be
  // compared.
  const share = JSON.parse((form as FormData).get('shareMediaObj') as string) as {
    author: string;
    specificContent: Record<string, { shareCommentary: { text: string } }>;
  };
  expect(share.author).toBe('urn:li:person:7');
  const { text } = share.specificContent['com.linkedin.ugc.ShareContent']!.shareCommentary;
  expect(page.textContent).toContain(text);
});

// Against the stored "s1", the first row lacks a code, the second brings "s2" and the third no
// state at all. Each must end before the server is asked.
it.each([
  ['LinkedIn has refused', { error: 'access_denied', state: 's1' }],
  ['somebody else has begun it', { code: 'c1', state: 's2' }],
  ['nobody says who has begun it', { code: 'c1' }],
])('redeems nothing when %s', async (_, query) => {
  const { sent, alert, navigate } = await open(query);
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledWith(['report']));
  expect(alert).toHaveBeenCalledWith('Error Occured.');
  expect(sent('')).toEqual([]);
});

// In the last row the separators are right but the middle part is no JSON, so reading the member
// throws and the page says "Invalid Data".
it.each([
  ['Invalid Access', ''],
  ['Invalid Data', 'Failed'],
  ['Invalid Data', '{}sepratornonsensesepratortoken-1'],
])('says "%s" to the answer "%s"', async (text, answer) => {
  const { alert } = await open({ code: 'c1', state: 's1' }, answer);
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith(text));
});
