/** What the page frames use of signing in and out, without the sign-in pages. */
export { AuthService } from './auth-service';
