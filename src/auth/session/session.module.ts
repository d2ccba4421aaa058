/** Signing in from any page, and signing out. */
export { failureOf, refusalOf } from './refusals';
export { SignInSession } from './sign-in-session';
export { ForeignReplyError } from './sign-in-reply';
export type { SignInResult } from './sign-in-result';
export { type PartnerLook, SignOut } from './sign-out';
