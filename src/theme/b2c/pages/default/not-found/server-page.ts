/** The server's own page for an address that is not the app's; empty when the app says itself that it has none. */
export function serverPage(
  address: string,
  host: string,
  { isPhone, errorPageHosts }: { isPhone: boolean; errorPageHosts: readonly string[] },
): string {
  if (errorPageHosts.some((name) => host.includes(name))) return '/Error.htm';
  return address.includes('admin_home.aspx') && !isPhone ? '/admin/admin_home.aspx' : '';
}
