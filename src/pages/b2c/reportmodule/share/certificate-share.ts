/*
 * Takes a certificate row to a post on a social account in two steps: prepare() signs in, fetches
 * the picture's address and fills the prepared signal, then proceedSharing() sends what that
 * signal holds and empties it. Facebook on a phone leaves this path early, as its text and picture
 * go straight to the social service. sign() is a path of its own that signs in as well, but sends
 * a signing request instead of a post. Requests to the server run through attempt(), which keeps
 * isBusy and turns an exception into one message.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  Helpers,
  ModalService,
  Switches,
} from '@/appservices';
import { SocialLoginService } from '@/auth/social/social-login.module';
import { Certificates } from '@/core/learning/certificates';
import { answerOf } from '@/core/server/answer-of';
import { environment } from '@/environments/environment';
import {
  certificateOf,
  type CertificateRow,
} from '@/pages/shared/achievements/achievements.exports';

/**
 * Each target stands with the key of the switch that turns it on. ShareTarget is derived from this
 * list, so a new pair widens that type, and proceedSharing() would send the newcomer down its last
 * branch, the one for Twitter.
 */
const targets = [
  ['LinkedIn', 'rbtIsShareOnLinkedIn'],
  ['Facebook', 'rbtIsShareOnFB'],
  ['Instagram', 'rbtIsShareOnInstagram'],
  ['Twitter', 'rbtIsShareOnTwitter'],
] as const;
export type ShareTarget = (typeof targets)[number][0];

/**
 * Borrowed from the service's own signature, so that a changed parameter there stops the compiler
 * here.
 */
type Values = Parameters<SocialLoginService['getcertificateforpreview']>;

/** What goes out once the learner has seen it. */
interface Share {
  target: ShareTarget;
  text: string;
  picture: string;
  /**
   * Kept from the preview, so that the posting call gets the very values the picture was made
   * from.
   */
  values: Values;
}

/** Brings a certificate to the learner's account elsewhere: sign in there, see the post, send it. */
@Injectable()
export class CertificateShare {
  private readonly certificates = inject(Certificates);
  private readonly common = inject(CommonService);
  private readonly modal = inject(ModalService);
  private readonly session = inject(AppSessionObject);
  private readonly social = inject(SocialLoginService);
  private readonly switches = inject(Switches);

  /**
   * With the switches of LinkedIn and Twitter on, this gives ['LinkedIn', 'Twitter'], in the order
   * of the list above.
   */
  readonly targets = computed(() =>
    targets.filter(([, key]) => this.switches.isOn(key)).map(([target]) => target),
  );
  /**
   * Null while there is nothing to confirm. A failed post leaves it filled, so the learner can try
   * again without a new sign-in.
   */
  readonly prepared = signal<Share | null>(null);
  readonly isBusy = signal(false);
  readonly isSigningOffered = !!environment.signingEnquiryCode;

  /** Call it within the click: the provider's window opens with it. */
  async prepare(row: CertificateRow, target: ShareTarget): Promise<void> {
    const isInPhoneSheet = target === 'Facebook' && this.common.isMobile();
    // Nothing is awaited before signIn(), or the browser would no longer count the window as
    // opened by the click. A sign-in that fails ends here without a further message, because
    // signIn() has shown whatever there was to show.
    if (!isInPhoneSheet && !(await this.signIn(target))) return;
    await this.attempt(_('Unable to create the certificate'), async () => {
      const { ModuleType, ModuleName, ModuleDate } = certificateOf(row);
      const userName = this.session.text(enAppSession.full_name);
      const partner = this.certificates.partner();
      // A tuple that is spread into the service calls, so the order matters; proceedSharing() also
      // picks the name out of it by position.
      const values: Values = [ModuleType, ModuleName, ModuleDate ?? '', '', userName, partner];
      const address = await answerOf(this.social.getcertificateforpreview(...values));
      const picture = this.common.domainProtoCol + (await this.common.decryptUrlString(address));
      const text = `I would like to share my achievement of successfully completing course on ${ModuleName} from ${environment.sharing.sender} ${environment.sharing.hashtags}`;
      if (isInPhoneSheet) this.social.FBLoginbyMobile(text, picture);
      else this.prepared.set({ target, text, picture, values });
    });
  }

  /** Within the click, too: Facebook has a page of its own for it. */
  async proceedSharing(): Promise<void> {
    // Read once, so that all that follows works on the same post.
    const share = this.prepared();
    if (!share || this.isBusy()) return;
    const { target, text, picture, values } = share;
    // Opened directly and not through attempt(), as a window opened after an await may be blocked.
    // The query is encoded, so a "?" or "&" in the picture's address stays part of u. With
    // noopener nothing comes back from the new window, hence the post is cleared at once, whether
    // or not it is sent there.
    if (target === 'Facebook') {
      const query = new URLSearchParams({ u: picture, src: 'sdkpreparse' });
      window.open(
        `${environment.providers.facebook.page}/sharer/sharer.php?${query}`,
        '_blank',
        'noopener',
      );
      this.prepared.set(null);
      return;
    }
    // The second value is ModuleName; the calls below take it twice, ahead of all the values.
    const [, name] = values;
    const failure = 'An error occured while processing the certificate post request';
    await this.attempt(failure, async () => {
      if (target === 'LinkedIn') {
        await this.social.shareCertificateOnLinkedIN(text, name, name, ...values);
      } else if (target === 'Instagram') {
        await this.social.shareCertificateOnInstagram(text, name, name, ...values, picture);
      } else {
        await this.social.shareCertificateOnTwitterV1(text, name, name, ...values, picture);
      }
      // Reached when the call has not thrown. Otherwise attempt() reports the failure and the
      // preview stays.
      this.prepared.set(null);
      const place = target === 'LinkedIn' ? 'LinkedIN' : target;
      this.modal.success(`Certificate successfully posted on ${place}`);
    });
  }

  /** Asks the signing service for the learner's documents; it knows itself which ones. */
  async sign(): Promise<void> {
    if (this.isBusy()) return;
    await this.attempt('Sign Process Failed.', async () => {
      // attempt() starts the work synchronously, so this sign-in still happens within the click.
      // Returning is no failure, so "Sign Process Failed." doesn't appear for it.
      if (!(await this.signIn('ZohoSignature'))) return;
      Helpers.setLoading(true);
      // Of domainUrl goes the third piece between slashes, which is the host when a scheme and two
      // slashes come first.
      const request = this.social.ZohoSignRequest({
        EnquiryCode: environment.signingEnquiryCode,
        Ref_Domain_ID: this.session.domainId,
        UserCode: this.session.text(enAppSession.UserCode),
        UserName: this.session.text(enAppSession.full_name),
        domainUrl: this.session.text(enAppSession.domainUrl).split('/')[2] ?? '',
        AuthToken: this.social.user?.authToken ?? '',
        UserEmail: this.session.text(enAppSession.Email),
      });
      this.modal.error((await answerOf(request)).Message);
    });
    // Runs after success, failure and a refused sign-in alike, since attempt() doesn't pass
    // exceptions on.
    Helpers.setLoading(false);
  }

  /**
   * Swallows what the work throws, so callers carry on after it as if nothing had happened. It
   * sets isBusy but doesn't look at it; a method that must not run twice checks it first.
   */
  private async attempt(failure: string, work: () => Promise<void>): Promise<void> {
    this.isBusy.set(true);
    try {
      await work();
    } catch {
      this.modal.error(failure);
    }
    this.isBusy.set(false);
  }

  private async signIn(target: ShareTarget | 'ZohoSignature'): Promise<boolean> {
    this.social.signIn(target);
    try {
      // The first answer merely ends the wait; whether it went well is read from loggedIn. A
      // stream that ends without an answer rejects, too, and lands in the catch.
      await firstValueFrom(this.social.signInResponse());
      return this.social.loggedIn;
    } catch (text) {
      // A rejection without a reason stays silent and just gives false.
      if (text) this.modal.error(String(text));
      return false;
    }
  }
}
