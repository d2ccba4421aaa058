/** Where a sign-in leads. */
export { Landing, type LandingPlace } from './landing';
