/*
 * Checks which server page, if any, an address leads to.
 */
import { serverPage } from './server-page';

// The listed name counts as a part of the host, so a subdomain matches and wins over the admin
// page. The last row has the name in the address alone, which must not count.
it.each([
  ['/b2c/nowhere', 'learn.example', false, ''],
  ['/b2c/admin_home.aspx', 'learn.example', false, '/admin/admin_home.aspx'],
  ['/b2c/admin_home.aspx', 'learn.example', true, ''],
  ['/b2c/admin_home.aspx', 'old.firm.example', false, '/Error.htm'],
  ['/b2c/?from=firm.example', 'learn.example', false, ''],
])('%s at %s, on a phone %s, leads to "%s"', (address, host, isPhone, page) => {
  expect(serverPage(address, host, { isPhone, errorPageHosts: ['firm.example'] })).toBe(page);
});
