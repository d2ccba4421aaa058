import { inject, Injectable, Injector } from '@angular/core';
import { map, type Observable, Subject } from 'rxjs';
import { Device } from '@/device/device';
import { openWindow } from './open-window';
import type { SocialSignInUser } from './social-sign-in-user';

/** The window that the click opens for each way; empty for a way without one, or with a later one. */
const windows = {
  Google: 'abc',
  Microsoft: 'abc',
  Zoom: 'abc',
  Facebook: '_blank',
  Instagram: '_blank',
  LinkedIn: '_blank',
  Twitter: '',
  TwitterOAuth2: '_blank',
  ZohoSign: '_blank',
  ZohoSignature: '',
};
export type Way = keyof typeof windows;

interface Running {
  opened: Window | null;
  end: AbortController;
  isOver: boolean;
}

const fail = (text: string) => (): never => {
  throw text;
};

/**
 * Proves an identity with an outside provider. A page calls `signIn` within the click and listens to
 * `signInResponse` from then on, for one outcome. What the ways need loads at the first click.
 */
@Injectable({ providedIn: 'root' })
export class ProviderSignIn {
  private readonly device = inject(Device);
  protected readonly injector = inject(Injector);
  private readonly outcomes = new Subject<() => SocialSignInUser>();
  private attempt?: Running;

  loggedIn = false;
  /** Whom the latest attempt that succeeded has named. */
  user: SocialSignInUser | null = null;
  errormessage = '';

  /**
   * The user, or an error whose value is the text to show. It is empty when another attempt has taken
   * this one's place. An error ends its attempt alone.
   */
  signInResponse(): Observable<SocialSignInUser> {
    return this.outcomes.pipe(map((read) => read()));
  }

  signIn(providerName: string, extraScope = ''): void {
    const way = providerName as Way;
    const name = windows[way] as string | undefined;
    if (name === undefined) return;
    const before = this.attempt;
    const opened = name && !this.device.isPhone ? openWindow(name) : null;
    const attempt: Running = (this.attempt = { opened, end: new AbortController(), isOver: false });
    before?.end.abort();
    // A shared window goes on with this attempt.
    if (before?.opened !== opened) before?.opened?.close();
    if (before && !before.isOver) this.tell(before, fail(''));

    const end = (outcome: () => SocialSignInUser) => {
      if (attempt !== this.attempt) return;
      opened?.close();
      this.tell(attempt, outcome);
    };
    void import('./sign-in-flows').then(
      async ({ SignInFlows }) => {
        const flows = this.injector.get(SignInFlows);
        try {
          const user = await flows.run(way, { opened, extraScope, end: attempt.end.signal });
          end(() => user);
        } catch (failure) {
          end(fail(flows.textOf(failure)));
        }
      },
      () => end(fail('Something went wrong!')),
    );
  }

  private tell(attempt: Running, outcome: () => SocialSignInUser): void {
    attempt.isOver = true;
    try {
      this.user = outcome();
      // Zoom names nobody, it only says whether it grants.
      this.loggedIn = this.user.id !== 'notloggedin';
    } catch (text) {
      this.errormessage = text as string;
      this.loggedIn = false;
    }
    this.outcomes.next(outcome);
  }
}
