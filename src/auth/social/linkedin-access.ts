import { getAuthorizeUrl, getTokenObject, type OAuthConfig } from './oauth';
import { partsOf } from './provider-answers';
import { providers } from './providers';

interface Client {
  clientId: string;
  redirectUri: string;
}

function configOf(client: Client, state = ''): OAuthConfig {
  const { addresses, scope } = providers.LinkedIn;
  const [instance, tokenUrl] = addresses();
  return { ...client, instance, tokenUrl, state, scope, response_type: 'code' };
}

/** For a page of its own to which LinkedIn leads back, in place of a window beside the page. */
export const linkedInAccess = {
  /** Where a member allows it. */
  address: (client: Client, state: string) => getAuthorizeUrl(configOf(client, state)),
  /** What the server needs to redeem the code that comes back. */
  request: (code: string, client: Client, domainId: string) =>
    getTokenObject(code, configOf(client), domainId, ''),
  /** Who posts, and by which token; null when LinkedIn names nobody. Fails on what can't be read. */
  member(answer: string): { handle: string; token: string } | null {
    const [profile = '', addresses = '', token] = partsOf(answer);
    JSON.parse(profile);
    const { elements } = JSON.parse(addresses) as { elements?: { handle?: string }[] };
    const handle = elements?.[0]?.handle;
    return handle && token ? { handle, token } : null;
  },
};
