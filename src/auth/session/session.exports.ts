/** Signing in from any page, and signing out. */
export { outcomeOf } from '../sign-on/outcomes';
export { Proofs } from './proofs';
export { failureOf, refusalOf } from './refusals';
export { type SessionOptions, SignInSession } from './sign-in-session';
export { ForeignReplyError, readSignInReply, type SignInReply } from './sign-in-reply';
export type { SignInResult } from './sign-in-result';
export { type PartnerLook, SignOut } from './sign-out';
