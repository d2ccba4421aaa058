import type { InvestorProfileRecord } from '@/pages/b2c/consumerservices/consumer-services.exports';

/** Each M-PIN from 1000 to 9999 is as likely as the others. */
const random4digit = (): string =>
  String(1000 + (crypto.getRandomValues(new Uint32Array(1))[0]! % 9000));

/** An investor's account with a new name and mobile number; the server asks for the rest as well. */
export const profileRecord = (
  account: { domainId: string; userCode: string; email: string },
  name: string,
  mobile: string,
): InvestorProfileRecord => ({
  domainID: account.domainId,
  rusercode: account.userCode,
  remail: account.email,
  rfullname: name,
  rcity: 'NA',
  rmpin: random4digit(),
  rmobilenumber: mobile,
  rusermaster: 'City#NA',
});
