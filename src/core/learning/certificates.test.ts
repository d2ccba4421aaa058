/*
 * Follows a certificate from the learner's session to the request that the server gets and the
 * address that comes back. `set` builds what `signIn` needs: session, switch and the server's
 * answer. The tables cover who is named as partner and how a score is written; the last test
 * covers the copy that a phone keeps.
 */
import { TestBed } from '@angular/core/testing';
import { CommonService } from '../common/common-service';
import { enAppSession } from '../session/app-session';
import { signIn } from '../testing';
import { Certificates } from './certificates';

const fire = { ModuleName: 'Fire', ModuleDate: '01/02/2027', ModuleID: '5' };
const set = (thirdPartyName: string, ignored = '', answer: unknown = 'Certificates/1.pdf') => ({
  session: { thirdPartyName, full_name: 'Ann', domainUrl: 'https://acme.example' },
  switches: [['txtIgnoreThirdPartyCertificate', ignored]] as [string, string][],
  answers: { 'CertificateFile/View': answer },
});

// Sender, partner, partners left unnamed, then the expected `CouponCode` and `ThirdParty`. Letter
// case is ignored and part of a word is enough: "oakbank" contains "Oak", so Oak is not named in
// the third row.
it.each([
  ['course page', 'Oak', '', 'Oak', ''],
  ['list', 'Oak', '', '', 'Oak'],
  ['course page', 'Oak', 'Elm, oakbank', '', ''],
  ['list', '', 'Oak', '', ''],
] as const)(
  'a certificate from a %s with the partner "%s", where "%s" stay unnamed',
  async (...row) => {
    const [sender, partner, ignored, CouponCode, ThirdParty] = row;
    const { calls } = signIn(set(partner, ignored));
    const address = await TestBed.inject(Certificates).loadCertificate({
      ModuleType: 'LMS',
      isByCoupon: sender === 'course page',
      ...fire,
    });
    expect(address).toBe('https://acme.example/Certificates/1.pdf');
    expect(calls.at(-1)!.body).toEqual({
      DomainID: 1,
      ModuleID: 5,
      ModuleType: 'LMS',
      ModuleName: 'Fire',
      ModuleDate: '01/02/2027',
      UserName: 'Ann',
      ThirdParty,
      CouponCode,
      UserCertificateCode: '',
    });
  },
);

// Only certificates by coupon turn a missing score or "-" into "0". A real score such as 80 stays
// a number, and the other kinds pass on what they were given.
it.each([
  ['LMS', true, '-', '0'],
  ['LMS', true, null, '0'],
  ['LMS', true, 80, 80],
  ['TMS', false, '-', '-'],
  ['LearningPath', false, null, null],
] as const)('a certificate %s (by coupon: %s) with the score %s says %s', async (...row) => {
  const [ModuleType, isByCoupon, ModuleScore, expected] = row;
  const { calls } = signIn(set(''));
  const certificate = { ModuleType, isByCoupon, ModuleScore, ...fire };
  await TestBed.inject(Certificates).loadCertificate(certificate);
  expect(calls.at(-1)!.body).toMatchObject({ ModuleScore: expected });
});

// Without a path there is no address to build, so loading rejects instead of giving the address of
// the site itself.
it.each(['', null])('%s is no certificate', async (answer) => {
  signIn(set('', '', answer));
  const loading = TestBed.inject(Certificates).loadCertificate({ ModuleType: 'LMS', ...fire });
  await expect(loading).rejects.toThrow();
});

it('shows on a phone once more, but anew for a corrected name', async () => {
  vi.stubGlobal('fetch', async () => new Response('PDF'));
  // `Object.assign` changes the real `URL` and returns it, so it still works as a constructor
  // while its two blob methods are replaced.
  vi.stubGlobal(
    'URL',
    Object.assign(URL, { createObjectURL: () => 'blob:', revokeObjectURL: () => undefined }),
  );
  const { asked, storage } = signIn(set(''));
  vi.spyOn(TestBed.inject(CommonService), 'isMobile').mockReturnValue(true);
  const certificates = TestBed.inject(Certificates);
  // The second round sends the same request as the first and is served from the kept copy. "Anne"
  // changes the request, so the server is asked again. Each round is awaited, because `show` does
  // nothing while another one is busy.
  for (const name of ['Ann', 'Ann', 'Anne']) {
    storage.set(enAppSession.full_name, name);
    await certificates.show({ ModuleType: 'LMS', ...fire });
  }
  const names = asked('CertificateFile/View').map(
    ({ body }) => (body as { UserName: string }).UserName,
  );
  expect(names).toEqual(['Ann', 'Anne']);
});
