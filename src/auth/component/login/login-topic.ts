import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { BaseComponentHelper } from '@/core/base';
import { enAppSession, Switches } from '@/appservices';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { SignInSession } from '../../session/sign-in-session';
import { LoginState } from './login-state';

/** What the services of the login screen have in common: its state, and the app around it. */
export abstract class LoginTopic {
  protected readonly state = inject(LoginState);
  protected readonly _base = inject(BaseComponentHelper);
  protected readonly switches = inject(Switches);
  private readonly _translate = inject(TranslateService);
  protected readonly signInSession = inject(SignInSession);

  protected translate(key: string): string {
    return this._translate.instant(key) as string;
  }

  /** Empty when the organisation lacks the switch. */
  protected setting(key: SwitchKey): string {
    return this.switches.value(key);
  }

  protected session(key: enAppSession): string {
    return this._base._appSessionObject.text(key);
  }

  protected store(key: enAppSession, value: string | number | boolean): void {
    this._base._encryptedStorage.set(key, value);
  }

  protected idle(): void {
    this.state.loading = false;
    this.state.submitted = false;
  }

  /** Ends an attempt and says why; `keep`: until after the next change of page. */
  protected refuse(text: string, keep = false): void {
    this.idle();
    this._base._alertService.error(text, keep);
  }

  /** A sign-in attempt for the event log: what the server said, and how that counts. */
  protected logSignIn(serverText: string, status: 'SUCCESS' | 'FAILED' = 'SUCCESS'): void {
    this.signInSession.log(serverText, status);
  }
}
