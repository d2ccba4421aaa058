/*
 * Checks under which name the certificate of each kind of step is asked for, for example "LMS" for
 * an "ELEARNING" step. The request's body is what counts here, not the tab that would open.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { PathCertificates } from './path-certificates';
import type { StepDetails } from './rules/path-records';

it.each([
  ['ELEARNING', 'LMS'],
  ['ASSESSMENT', 'AMS'],
  ['TMS', 'TMS'],
  ['LEARNINGPATH', 'LearningPath'],
])('the certificate of a step of the kind %s is asked for as %s', async (Step, ModuleType) => {
  const { asked } = signIn({
    session: { thirdPartyName: 'Oak' },
    answers: { 'CertificateFile/View': 'Certificates/1.pdf' },
    providers: [LearningPathService, PathCertificates],
  });
  // Keeps the test from opening a real window; null is also what a browser returns for a blocked
  // one.
  vi.spyOn(window, 'open').mockReturnValue(null);
  const step = { Step, ModuleID: 5, ModuleName: 'Fire', CompletionDate: '2027-03-01' };
  await TestBed.inject(PathCertificates).showCourseCertificate(step as StepDetails);
  // The session's third party name has to arrive as the coupon code, with `ThirdParty` left empty.
  expect(asked('CertificateFile/View').map(({ body }) => body)).toMatchObject([
    { ModuleType, ModuleID: 5, ModuleName: 'Fire', ThirdParty: '', CouponCode: 'Oak' },
  ]);
});
