import { _ } from '@ngx-translate/core';

/** What became of a distributor's registration. */
export interface RegistrationAnswer {
  /** The server has taken it. "again": it was still open, and has new details but no new code. */
  accepted?: 'new' | 'again';
  /** The field that is to blame; without one it is the form as a whole. */
  field?: 'CouponCode' | 'EmailID' | 'EUIN' | 'MobileNumber' | 'PinCode' | 'UserCode';
  /** A translation key or the server's own words. */
  text?: string;
}

const answers: readonly [said: string, answer: RegistrationAnswer][] = [
  ['INVALIDPINCODE', { field: 'PinCode', text: _('INVALIDPINCODE') }],
  ['User modify successfully', { accepted: 'again' }],
  ['User Code already exists', { field: 'EmailID', text: _('QMYEMAILEXISTSONE') }],
  ['Email id already exists', { field: 'EmailID', text: _('QMYEMAILEXISTSONE') }],
  ['EUIN already exists', { field: 'EUIN', text: _('QMYEUINEXISTSONE') }],
  ['MOBILE already exists', { field: 'MobileNumber', text: _('QMYMOBILEEXISTSONE') }],
  [
    'ARN already exists please enter EUIN',
    { field: 'EUIN', text: _('ARNALREADYEXISTSPLEASEENTEREUIN') },
  ],
  ['OTP send to registered mail id.', { accepted: 'new' }],
  ['Invalid Coupon Code', { field: 'CouponCode', text: _('COUPONEXPIRED') }],
  ['The username is already taken.', { field: 'EmailID', text: _('QMYEMAILEXISTSONE') }],
];

/** `hasUserCode`: people have typed a user name of their own; `hasCoupon`: a coupon applies. */
export function answerOf(
  said = '',
  { hasUserCode = false, hasCoupon = false } = {},
): RegistrationAnswer {
  const [known, answer] = answers.find(([text]) => said.includes(text)) ?? [];
  if (answer) {
    const isOfUserCode = hasUserCode && /User Code|username/.test(known!);
    return isOfUserCode ? { field: 'UserCode', text: _('USERCODETAKEN') } : answer;
  }
  if (hasCoupon && said.includes('Coupon')) return { field: 'CouponCode', text: said };
  return said.includes('Maximum number for OTP request has been exceed')
    ? { text: _('MAXIMUMNUMBEROFOTPREQUEST') }
    : { text: _('PLEASEENTERVALIDINFORMATIONINRESPECTIVEFIELDS') };
}
