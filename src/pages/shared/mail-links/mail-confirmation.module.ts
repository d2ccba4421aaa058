/*
 * Activates a newly registered account by the `userid` in the link and shows the outcome through
 * `app-mail-link`. If nobody is signed in, the browser moves on to the start address after a short
 * pause. If somebody is, the page stays and offers a link to sign out instead, since that session
 * belongs to another person.
 */
import { Component, inject, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { readDenial } from '@/wire/answers';
import { MailConfirmationService } from './mail-link-services';
import { MailLinkComponent } from './mail-link.component';

/**
 * In milliseconds, so the confirmation stays readable for three seconds before the browser leaves.
 */
const readingTime = 3000;

/** Opens the account of somebody who has registered, and leads them to the sign-in. */
@Component({
  selector: 'app-mailconfirmation',
  imports: [MailLinkComponent, TranslatePipe],
  template: `
    <app-mail-link
      heading="MAILCONFIRMATION"
      [text]="isOthers ? 'ACTIVATEDBESIDEOTHER' : 'YOUAREACTIVATED'"
      [of]="activation"
    >
      @if (isOthers) {
        <a class="btn main" href="/logout">{{ 'SIGNIN' | translate }}</a>
      }
    </app-mail-link>
  `,
})
export class MailConfirmationComponent extends BaseComponent {
  private readonly service = inject(MailConfirmationService);
  protected readonly activation = onPageEnter(
    { failure: ['MailConfirmation', 'mailconfirmation', 'activeUser'] },
    (params) => this.activate(params.get('userid') ?? ''),
  );
  /** Whoever is signed in already isn't the one who has just registered. */
  protected readonly isOthers = this._base._appSessionObject.isSignedIn();

  /**
   * `isOthers` is taken once, when the page is made. `activate` reads it after an await, so the
   * field is set by then although it stands below `activation`.
   */
  constructor() {
    super();
    localStorage.setItem(StoredKeys.version, environment.version);
  }

  private async activate(id: string): Promise<boolean> {
    // The server says "false" of an id that it hasn't given out.
    if (readDenial(await this.service.activeUser(id))) return false;
    if (this.isOthers) return true;
    // The stored address of the domain comes first; the site's own origin serves when that is
    // empty.
    const start = this._base._appSessionObject.text(enAppSession.domainUrl) || location.origin;
    // The timer isn't awaited: `true` returns at once, and the success text shows while the time
    // runs.
    setTimeout(() => location.assign(start), readingTime);
    return true;
  }
}

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: MailConfirmationComponent }])],
  providers: [MailConfirmationService],
})
export class MailConfirmationModule {}
