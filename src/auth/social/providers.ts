/*
 * Lists what differs between the OAuth 2.0 providers, so that one flow can serve them all. The
 * flow looks an entry up by name, reads its settings, hands the second one to the address builder
 * and fills the request from the remaining fields. The keys of the table also form the type of
 * provider names, on which the readers of the server's answers depend. Nothing here changes at run
 * time.
 */
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { environment } from '@/environments/environment';

const hosts = environment.providers;

/** What tells one OAuth 2.0 provider from another. */
export interface Provider {
  /** How its window's message names it. */
  page: string;
  /** The organisation's settings: the client id, and what else its addresses need. */
  settings: [clientId: SwitchKey, more?: SwitchKey];
  /** Where people sign in, and where the code is redeemed. */
  addresses: (more: string) => [instance: string, tokenUrl: string];
  /**
   * Goes into the address as it stands, with the caller's extra scope joined directly behind it.
   * The separator is the provider's own: blanks for Google, commas for Facebook. If both are
   * empty, the address has no scope at all.
   */
  scope: string;
  /** The server's call that redeems the code. */
  exchange: string;
  /**
   * Left out, it becomes "code".
   */
  response_type?: string;
  /**
   * Left out, it isn't sent, and the provider's own default holds.
   */
  response_mode?: string;
  access_type?: string;
  /** The redirect address is named as the resource, too. */
  namesResource?: boolean;
  /** The code serves only whoever asked for it (PKCE). */
  isBound?: boolean;
  /** Sends a state from a phone alone. */
  lacksStateOnWeb?: boolean;
}

/**
 * Builds the addresses of a provider whose paths are fixed: the sign-in path goes behind the page
 * host, the token path behind the token host. The function it returns ignores the second setting
 * that every address builder is offered.
 */
const at =
  ({ page, token }: { page: string; token: string }, instance: string, tokenUrl: string) =>
  (): [string, string] => [page + instance, token + tokenUrl];

/**
 * "satisfies" checks each entry against Provider but keeps the exact keys, which a plain type
 * annotation would widen to string; ProviderName needs them.
 */
export const providers = {
  Google: {
    page: 'Google page',
    settings: ['txtGoogleLoginClientID'],
    addresses: at(hosts.google, '/o/oauth2/v2/auth', '/token'),
    scope: 'openid profile email',
    exchange: 'google',
    response_type: 'code id_token',
    response_mode: 'fragment',
    access_type: 'offline',
    isBound: true,
  },
  Facebook: {
    page: 'Facebook page',
    settings: ['txtFBClientID'],
    addresses: at(hosts.facebook, '/dialog/oauth', '/v14.0/oauth/access_token'),
    scope: 'email,publish_stream,email,rsvp_event,read_stream,user_likes,user_birthday',
    exchange: 'FB',
    namesResource: true,
  },
  Instagram: {
    page: 'Instagram page',
    settings: ['txtInstagramClientID'],
    addresses: at(hosts.instagram, '/oauth/authorize', '/oauth/access_token'),
    scope:
      'user_profile,user_media,basic,instagram_basic,instagram_manage_insights,pages_read_engagement,pages_show_list,instagram_manage_comments,instagram_content_publish,pages_manage_posts',
    exchange: 'Instagram',
    namesResource: true,
  },
  LinkedIn: {
    page: 'Linkedin page',
    settings: ['txtLinkedInClientID'],
    addresses: at(hosts.linkedIn, '/oauth/v2/authorization', '/oauth/v2/accessToken'),
    scope: 'r_liteprofile r_emailaddress w_member_social',
    exchange: 'linkedIn',
    namesResource: true,
  },
  Microsoft: {
    page: 'Microsoft page',
    settings: ['txtAzureADClientId', 'txtAzureADTenantId'],
    // The tenant, from the second setting, is a step in both paths: "t1" gives
    // "/t1/oauth2/v2.0/authorize" behind the page host.
    addresses: (tenant) => [
      `${hosts.microsoft.page}/${tenant}/oauth2/v2.0/authorize`,
      `${hosts.microsoft.token}/${tenant}/oauth2/v2.0/token`,
    ],
    scope: 'openid profile email user.read OnlineMeetings.ReadWrite',
    exchange: 'microsoft',
    response_type: 'code id_token',
    response_mode: 'fragment',
    isBound: true,
  },
  Zoom: {
    page: 'Zoom Login page',
    settings: ['txtZoomClientID'],
    addresses: at(hosts.zoom, '/oauth/authorize', '/oauth/token'),
    scope: '',
    exchange: 'zoom',
    lacksStateOnWeb: true,
  },
  Twitter: {
    page: 'Twitter page',
    settings: ['txtTwitterOAuthClientID'],
    addresses: at(hosts.twitter, '/i/oauth2/authorize', '/2/oauth2/token'),
    scope: 'tweet.read users.read follows.read follows.write offline.access tweet.write',
    exchange: 'Twitter',
    response_mode: 'fragment',
    namesResource: true,
    isBound: true,
  },
  ZohoSign: {
    page: 'Zoho Sign page',
    settings: ['txtZohoSignClientID', 'txtZohoAuthAPIURL'],
    // The host comes from the organisation's settings and must end with a slash, as none is added:
    // "h/" gives "h/oauth/v2/auth", but "h" would give "hoauth/v2/auth".
    addresses: (host) => [`${host}oauth/v2/auth`, `${host}oauth/v2/token`],
    scope:
      'ZohoSign.documents.all,ZohoSign.documents.CREATE,ZohoSign.documents.READ,ZohoSign.documents.UPDATE,ZohoSign.documents.DELETE',
    exchange: 'ZohoSign',
    access_type: 'offline',
    namesResource: true,
  },
} satisfies Record<string, Provider>;

export type ProviderName = keyof typeof providers;
