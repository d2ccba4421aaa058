/*
 * Builds the headers of a launch page's call from the caller's launch data. One nonce goes into
 * both the signature and the token header, so each call draws a new one and uses it twice.
 */
import { headerText } from './base64';
import type { LaunchData } from './launch-data';
import { guid } from './random';
import { getMicrotime, sign } from './signing';

/** Who asks, and where. */
export type Caller = Pick<
  LaunchData,
  | 'userCode'
  | 'pass'
  | 'domain_id'
  | 'apiId'
  | 'apiSecretKey'
  | 'API_BaseURL'
  | 'hmacAPIUrl'
  | 'couponcode'
  | 'learningPathId'
  | 'deviceDetails'
>;

/** The headers that prove a launch page's call; some calls take the signature alone. */
export function launchHeaders(
  caller: Caller,
  method: string,
  path: string,
  body?: string | FormData,
  hasDetails = true,
): Record<string, string> {
  const nonce = guid();
  // Signed over hmacAPIUrl, which can differ from API_BaseURL when the launch data name an
  // internal address.
  const signature = sign({
    user: caller.userCode,
    password: caller.pass,
    domainId: caller.domain_id,
    apiId: caller.apiId,
    apiSecretKey: caller.apiSecretKey,
    method,
    address: caller.hmacAPIUrl + path,
    time: getMicrotime(),
    nonce,
    body,
  });
  const details = {
    couponcode: headerText(caller.couponcode),
    LPID: caller.learningPathId,
    userdevice: caller.deviceDetails,
    'X-XSRF-TOKEN': nonce,
  };
  // For a form the browser must set the content type itself, since it adds the boundary between
  // the parts.
  return {
    ...(!(body instanceof FormData) && { 'Content-Type': 'application/json; charset=utf-8' }),
    authorization: `amx ${signature}`,
    ...(hasDetails && details),
  };
}
