import { Component, computed, inject, output, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import {
  type CodeFor,
  CodeStep,
  CodeStepComponent,
  plainCode,
  Questions,
} from '@/auth/codes/codes.exports';
import { BaseComponent } from '@/core/base';
import { Learner } from '@/core/session/learner';
import * as StoredKeys from '@/core/session/stored-keys';
import {
  InvestorHomeService,
  mobileDigits,
  mobileMistake,
} from '@/pages/b2c/consumerservices/consumer-services.exports';
import { DialogComponent } from '@/ui/dialog.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { profileRecord } from './profile-record';

/** Seconds between two codes, where the organisation has none of its own. */
const pause = 30;
const updated = 'User updated successfully';

/** Asks an investor for the name and a mobile number, which a code then proves. It can be put off. */
@Component({
  selector: 'app-profile-update',
  imports: [CodeStepComponent, ControlDirective, DialogComponent, FieldComponent, TranslatePipe],
  template: `
    <app-dialog
      dialogId="profile_update_popup"
      [heading]="'ADD_MOBILE' | translate"
      [stays]="true"
      [(open)]="isOpen"
      (closed)="PopupAction()"
    >
      @if (mistake()) {
        <p class="alert alert-danger" role="alert">{{ mistake() | translate }}</p>
      }
      @if (isShowOTPPanel()) {
        <app-code-step
          back="LATER"
          [step]="code"
          [titled]="false"
          (check)="verifyMobile()"
          (resend)="code.ask()"
          (leave)="PopupAction()"
        />
      } @else {
        <form class="stack" novalidate (submit)="submit($event)">
          <p class="quiet">{{ 'ADD_MOBILE_WHY' | translate }}</p>
          <app-field label="FULLNAME" [mistake]="mistakes().name">
            <input
              appControl
              #name
              autocomplete="name"
              [readOnly]="isSaved()"
              [value]="fullName()"
              (input)="fullName.set(name.value)"
            />
          </app-field>
          <app-field label="MOBILENUMBER" hint="TEN_DIGITS" [mistake]="mistakes().mobile">
            <input
              appControl
              #mobile
              cdkFocusInitial
              type="tel"
              autocomplete="tel-national"
              [readOnly]="isSaved()"
              [value]="mobuleNum()"
              (input)="mobuleNum.set(mobile.value)"
            />
          </app-field>
          <button class="btn main" [attr.aria-disabled]="questions.busy()">
            {{ 'SENDCODE' | translate }}
          </button>
          <button type="button" class="btn plain" (click)="PopupAction()">
            {{ 'LATER' | translate }}
          </button>
        </form>
      }
    </app-dialog>
  `,
})
export class ProfileUpdateComponent extends BaseComponent {
  private readonly focus = focusNext();
  private readonly learner = inject(Learner);
  private readonly server = inject(InvestorHomeService);
  private readonly translate = inject(TranslateService);
  /** The learner is done with it, or has put it off. */
  readonly closed = output();

  protected readonly isOpen = signal(true);
  protected readonly questions = new Questions();
  protected readonly code = new CodeStep(this.questions, pause);
  private readonly userEmail = this._base._appSessionObject.text(enAppSession.Email);

  protected readonly fullName = signal(this.learner.name());
  protected readonly mobuleNum = signal('');
  private readonly submitted = signal(false);
  /** Translation keys, once the form was sent. */
  protected readonly mistakes = computed(() => ({
    name: this.submitted() && !this.fullName().trim() ? 'NAME_MISSING' : '',
    mobile: this.submitted() ? mobileMistake(this.mobuleNum()) : '',
  }));
  /** The server has the number, which is locked from then on. */
  protected readonly isSaved = signal(false);
  protected readonly isShowOTPPanel = signal(false);
  /** What went wrong with the server, as a translation key. */
  protected readonly mistake = signal('');

  /** Ends the pop-up until the next sign-in. */
  protected PopupAction(): void {
    localStorage.setItem(StoredKeys.mobileReminder, 'true');
    this.isOpen.set(false);
    this.closed.emit();
  }

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    this.submitted.set(true);
    const { name, mobile } = this.mistakes();
    if (name || mobile) return this.focus(firstMistake);
    this.mistake.set('');
    if (!this.isSaved()) this.isSaved.set(!!(await this.questions.ask(() => this.saveData())));
    if (!this.isSaved()) return this.mistake.set('SOMETHING_WENT_WRONG');
    if ((await this.code.ask(this.whose())) === 'sent') this.isShowOTPPanel.set(true);
    else this.mistake.set(this.code.mistake());
  }

  protected async verifyMobile(): Promise<void> {
    if (plainCode(this.code.code()).length !== 6) return this.code.mistake.set('ENTERSIXDIGITOTP');
    if ((await this.code.check()) !== 'valid') return;
    this.PopupAction();
    this._base._alertService.success(updated);
  }

  private async saveData(): Promise<boolean> {
    const { _appSessionObject, _encryptedStorage, _globalErrorHandler } = this._base;
    const [name, mobile] = [this.fullName().trim(), mobileDigits(this.mobuleNum())];
    const account = {
      domainId: _appSessionObject.domainId,
      userCode: _appSessionObject.text(enAppSession.UserCode),
      email: this.userEmail,
    };
    try {
      const record = profileRecord(account, name, mobile);
      const answer = await firstValueFrom(this.server.UpdateInvestorProfile(record));
      if (answer?.response.split('|')[0] !== updated) return false;
      _encryptedStorage.set(enAppSession.MobileNumber, mobile);
      this.learner.rename(name);
      return true;
    } catch (error) {
      _globalErrorHandler.logError(error, 'b2c/index', 'index.component', 'save()');
      return false;
    }
  }

  private whose(): CodeFor {
    const desk = 'unregistered';
    const UserEmail = this.userEmail;
    const owner = {
      UserCode: UserEmail,
      UserEmail,
      Flag: 'VERIFYMOBILEOTP',
      Ref_User_ID: 0,
    } as const;
    const address = mobileDigits(this.mobuleNum());
    const hint = this.translate.instant('OTP_TO_ADDRESS', { address }) as string;
    return { desk, owner: { ...owner, RequestedID: UserEmail }, judge: { desk, owner }, hint };
  }
}
