/*
 * Posts a text to LinkedIn over two visits to the same page. On the first, share() finds no
 * member, stores a random state in the session storage and leaves for LinkedIn. LinkedIn leads
 * back here with a code and that state; arrive() compares the state, trades the code for a member,
 * and the next share() posts in that member's name. The member lives in this component alone, so a
 * reload means asking LinkedIn again.
 */
import { Location } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ApiService, AppSessionObject, PageKeys } from '@/appservices';
import { linkedInAccess } from '@/auth/social/social-login.module';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { pageNames } from '@/core/navigation/page-names';
import { answerOf } from '@/core/server/answer-of';
import { withQuery } from '@/core/server/query';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { IconComponent } from '@/ui/icon.component';
import { guid } from '@/wire/random';

/**
 * The page shows this same constant that post() sends, so the two can't drift apart.
 */
const text = 'Hello World! This is my first Share on LinkedIn!';
/** Tells this tab's own request from one that somebody else has begun. */
const stateKey = 'linkedInShareState';

/** Where failures happen, for the event log. */
const place = ['reportmodule', 'share.component'] as const;

/**
 * The handle goes out as the author of the post, the token in the query of the request.
 */
interface Member {
  handle: string;
  token: string;
}

/** Shows what goes out on LinkedIn, has the member allow it there, and posts it. */
@Component({
  selector: 'app-linkedIn-Share',
  imports: [IconComponent, TranslatePipe],
  template: `
    <h1>{{ 'SHARE_ON_LINKEDIN' | translate }}</h1>
    <p>{{ 'SHARE_ON_LINKEDIN_HINT' | translate }}</p>
    <blockquote class="card">{{ text }}</blockquote>
    <div class="row spread">
      <button type="button" class="btn" (click)="backToModule()">
        <app-icon name="back" />
        {{ 'BACK' | translate }}
      </button>
      <button type="button" class="btn main" [class.blocked]="isBusy()" (click)="share()">
        {{ 'CONTINUETOSHARE' | translate }}
        <app-icon name="next" />
      </button>
    </div>
  `,
  styles: `
    :host {
      max-width: 560px;
    }
    blockquote {
      margin: 0;
      padding: var(--gap);
    }
  `,
  host: { class: 'stack' },
})
export class LinkedInShareComponent extends BaseComponent {
  private readonly api = inject(ApiService);
  private readonly device = inject(Device);
  private readonly address = inject(Location);
  private readonly route = inject(ActivatedRoute);
  private readonly session = inject(AppSessionObject);

  protected readonly text = text;
  protected readonly isBusy = signal(false);
  /**
   * Null sends share() to LinkedIn, a member lets it post. No signal is needed, as the template
   * doesn't read it.
   */
  private member: Member | null = null;

  constructor() {
    super();
    // Names the step for the log, in the same form as share() does below.
    const failure = [...place, 'ngOnInit()'] as const;
    const key = PageKeys.PG_B2C_USER_REPORT_SHARE;
    onPageEnter({ key, name: pageNames.reports, failure }, () =>
      this.whileBusy(() => this.arrive()),
    );
  }

  protected async backToModule(): Promise<void> {
    if (await this.isSure()) this._base._navigation.navigate(['report']);
  }

  protected async share(): Promise<void> {
    if (this.isBusy() || !(await this.isSure())) return;
    // It is decided here, after the question, which of the two steps the click means. A failure is
    // logged and not shown, and the button is free again by then. Posting keeps the member, so a
    // further click posts once more without a trip to LinkedIn.
    await this.whileBusy(() => (this.member ? this.post(this.member) : this.authorise())).catch(
      (error: unknown) => this._base._globalErrorHandler.logError(error, ...place, 'share()'),
    );
  }

  /** Takes what LinkedIn has sent along, once: the code is of no use when the page loads again. */
  private async arrive(): Promise<void> {
    const query = this.route.snapshot.queryParamMap;
    const code = query.get('code');
    // An ordinary visit has neither, and leaves a stored state alone.
    if (!code && !query.get('error')) return;
    // Taken out before it is compared, so that it counts once, whatever the outcome.
    const state = sessionStorage.getItem(stateKey);
    sessionStorage.removeItem(stateKey);
    // With "s1" stored, a query with "s2" is refused. The check for a missing state is needed
    // beside the comparison: null on both sides would otherwise pass as equal.
    if (!code || !state || query.get('state') !== state) {
      await this.device.person.alert('Error Occured.');
      this._base._navigation.navigate(['report']);
      return;
    }
    // Done before the first request, so that a reload meanwhile is an ordinary visit:
    // "/report/share?code=c1&state=s1" becomes "/report/share".
    this.address.replaceState(this.address.path().replace(/\?.*/, ''));
    // Uses the same client() as authorise(), because OAuth wants the redirect address at the
    // exchange to equal the one at the start.
    const request = linkedInAccess.request(code, await this.client(), this.api.DomainID);
    const answer = await answerOf(this.api.post<string | null>('v1/token/oauth/linkedIn', request));
    if (!answer) return this.device.person.alert('Invalid Access');
    try {
      // When this throws, member stays null, and the next click starts again at LinkedIn.
      this.member = linkedInAccess.member(answer);
    } catch {
      await this.device.person.alert('Invalid Data');
    }
  }

  private async authorise(): Promise<void> {
    const state = guid();
    // Built before the state is stored, so a client that can't be read leaves nothing behind.
    const address = linkedInAccess.address(await this.client(), state);
    // Must come before assign(), which unloads the page. The session storage outlasts the trip, as
    // it belongs to the tab.
    sessionStorage.setItem(stateKey, state);
    location.assign(address);
  }

  private async post({ handle, token }: Member): Promise<void> {
    // Text alone, hence the media category NONE, and visible to everybody.
    const shareMediaObj = {
      author: handle,
      lifecycleState: 'PUBLISHED',
      specificContent: {
        'com.linkedin.ugc.ShareContent': { shareCommentary: { text }, shareMediaCategory: 'NONE' },
      },
      visibility: { 'com.linkedin.ugc.MemberNetworkVisibility': 'PUBLIC' },
    };
    const form = new FormData();
    form.append('shareMediaObj', JSON.stringify(shareMediaObj));
    const asks = { token, refDomainID: environment.domainID };
    await answerOf(this.api.post(withQuery('v1/token/linkedIn/MediaShare', asks), form));
  }

  /** The organisation's client at LinkedIn, and the one address to which it may lead anybody back. */
  private async client(): Promise<{ clientId: string; redirectUri: string }> {
    // Takes the first row. An empty list throws here, which share() catches and logs.
    const [{ SwitchValue }] = await this.session.getDomainSetting('txtLinkedInClientID');
    return { clientId: SwitchValue ?? '', redirectUri: `${location.origin}/b2c/report/share` };
  }

  private isSure(): Promise<boolean> {
    return this.device.person.confirm('Are you sure ?');
  }

  /**
   * Frees the button after a failure, too, but passes the failure on to the caller, who has to
   * deal with it.
   */
  private async whileBusy(work: () => Promise<void>): Promise<void> {
    this.isBusy.set(true);
    try {
      await work();
    } finally {
      this.isBusy.set(false);
    }
  }
}
