import type { Observable } from 'rxjs';

/**
 * Proves an identity with an outside provider. The login screen offers the providers as soon as
 * somebody provides this service.
 */
export abstract class SocialLoginService {
  abstract loggedIn: boolean;
  abstract user: { email: string } | null;
  abstract signIn(provider: string, extraScope?: string): void;
  /** One value or one error text for each attempt. */
  abstract signInResponse(): Observable<unknown>;
}
