/*
 * Offers a button for each way in that the state and the platform allow, and hands every click to
 * `ProvenIdentity`, which does the actual signing in. The computed values decide which buttons
 * exist, and `offered` combines them so that the heading disappears along with the last button.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import { LoginState } from '../login-state';
import { ProvenIdentity } from './proven-identity';

/** The organisation's own sign-in servers, and the outside providers that it trusts. */
@Component({
  selector: 'app-other-ways-in',
  imports: [TranslatePipe],
  template: `
    @if (offered()) {
      <section class="stack" aria-labelledby="otherWaysIn">
        <h2 class="small quiet sign_in_text" id="otherWaysIn">
          {{ state.signInText | translate }}
        </h2>
        @if (inTeams()) {
          <button type="button" class="btn" (click)="identity.signInFromTeams()">
            Microsoft Teams
          </button>
        }
        @for (name of servers(); track name) {
          <button type="button" class="btn" (click)="identity.RedirectToADFSServer(name)">
            {{ name }}
          </button>
        }
        @if (state.isSAMLSSOEnabled) {
          <button type="button" class="btn sso_text" (click)="identity.redirectToSAMLServer()">
            {{ state.sSOText | translate }}
          </button>
        }
        @for (provider of providers(); track provider) {
          <button type="button" class="btn" (click)="identity.signExt(provider)">
            {{ provider }}
          </button>
        }
      </section>
    }
  `,
  styles: `
    h2 {
      display: flex;
      align-items: center;
      gap: var(--gap);
      margin-block-start: var(--gap-s);
    }
    h2::before,
    h2::after {
      content: '';
      flex: 1;
      height: 1px;
      background: var(--line);
    }
  `,
})
export class OtherWaysInComponent {
  protected readonly state = inject(LoginState);
  protected readonly identity = inject(ProvenIdentity);

  private readonly common = inject(CommonService);

  protected readonly inTeams = computed(() => !!this.common.isMSTeams);
  /**
   * Blank names get no button. The click passes the name and not its position here, because hosts
   * and client IDs are matched by the unfiltered list: from `['', 'HQ']` only HQ is shown, yet it
   * still finds entry 1.
   */
  protected readonly servers = computed(() =>
    this.state.isSSOEnabled ? this.state.aDFSButtonName.filter(Boolean) : [],
  );
  /**
   * Each word is both the label of its button and the argument that `signExt` receives, so
   * rewording a label changes the request too.
   */
  protected readonly providers = computed(() => {
    const { isOauthSSOEnabled, isOauthGoogleSSOEnabled } = this.state;
    return [
      ...(isOauthSSOEnabled ? ['Microsoft'] : []),
      ...(isOauthGoogleSSOEnabled ? ['Google'] : []),
    ];
  });
  /**
   * A new kind of button has to be counted here as well, or it stays hidden wherever it is the
   * only one.
   */
  protected readonly offered = computed(
    () =>
      this.inTeams() ||
      this.servers().length + this.providers().length > 0 ||
      this.state.isSAMLSSOEnabled,
  );
}
