import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  output,
  signal,
} from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { CodeService, requestMistake, ResendWait, verdictMistake } from '@/auth/codes/codes.module';
import { BaseComponent } from '@/core/base';
import { Learner } from '@/core/session/learner';
import * as StoredKeys from '@/core/session/stored-keys';
import { InvestorHomeService } from '@/pages/b2c/consumerservices/consumer-services.module';
import { CodeEntryComponent } from '@/ui/code-entry.component';
import { DialogComponent } from '@/ui/dialog.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { focusFirstMistake } from '@/ui/first-mistake';
import { profileRecord } from './profile-record';

/** Seconds until another code may be asked for. */
const pause = 30;
const updated = 'User updated successfully';

/** Asks an investor for the name and a mobile number, which a code then proves. It can be put off. */
@Component({
  selector: 'app-profile-update',
  imports: [CodeEntryComponent, ControlDirective, DialogComponent, FieldComponent, TranslatePipe],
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
        <app-code-entry
          [(code)]="rVerifymobile"
          [busy]="loading()"
          [seconds]="wait.left()"
          [hint]="sentTo()"
          [titled]="false"
          back="LATER"
          (check)="verifyMobile()"
          (resend)="showOTPPanel()"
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
              inputmode="numeric"
              autocomplete="tel-national"
              [readOnly]="isSaved()"
              [value]="mobuleNum()"
              (input)="mobuleNum.set((mobile.value = mobile.value.replace(nonDigits, '')))"
            />
          </app-field>
          <button class="btn main" [attr.aria-disabled]="loading()">
            {{ 'SENDCODE' | translate }}
          </button>
          <button type="button" class="btn plain" (click)="PopupAction()">
            {{ 'LATER' | translate }}
          </button>
        </form>
      }
    </app-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileUpdateComponent extends BaseComponent {
  private readonly codes = inject(CodeService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly injector = inject(Injector);
  private readonly learner = inject(Learner);
  private readonly server = inject(InvestorHomeService);
  private readonly translate = inject(TranslateService);
  /** The learner is done with it, or has put it off. */
  readonly closed = output();

  protected readonly nonDigits = /\D/g;
  protected readonly isOpen = signal(true);
  protected readonly loading = signal(false);
  protected readonly wait = new ResendWait();
  private readonly userEmail = this._base._appSessionObject.text(enAppSession.Email);

  protected readonly fullName = signal(this.learner.name());
  protected readonly mobuleNum = signal('');
  private readonly submitted = signal(false);
  /** Translation keys, once the form was sent. */
  protected readonly mistakes = computed(() => ({
    name: this.submitted() && !this.fullName().trim() ? 'NAME_MISSING' : '',
    mobile: this.submitted() && this.mobuleNum().length !== 10 ? 'MOBILETENDIGITS' : '',
  }));
  /** The server has the number, which is locked from then on. */
  protected readonly isSaved = signal(false);
  protected readonly isShowOTPPanel = signal(false);
  protected readonly rVerifymobile = signal('');
  protected readonly sentTo = computed((): string =>
    this.translate.instant('OTP_TO_ADDRESS', { address: this.mobuleNum() }),
  );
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
    if (name || mobile) return focusFirstMistake(this.host.nativeElement, this.injector);
    await this.run(async () => {
      if (!this.isSaved()) this.isSaved.set(await this.saveData());
      if (!this.isSaved()) return 'SOMETHING_WENT_WRONG';
      return this.requestOTP();
    });
  }

  protected showOTPPanel(): Promise<void> {
    return this.run(() => this.requestOTP());
  }

  protected verifyMobile(): Promise<void> {
    return this.run(async () => {
      const code = this.rVerifymobile();
      if (code.length !== 6) return 'ENTERSIXDIGITOTP';
      const verdict = await this.codes.check('unregistered', code, this.owner());
      if (verdict === 'valid') {
        this.PopupAction();
        this._base._alertService.success(updated);
      }
      return verdictMistake(verdict);
    });
  }

  /** One step at a time; each gives what went wrong. */
  private async run(step: () => Promise<string>): Promise<void> {
    if (this.loading()) return;
    this.loading.set(true);
    this.mistake.set('');
    this.mistake.set(await step());
    this.loading.set(false);
  }

  private async saveData(): Promise<boolean> {
    const { _appSessionObject, _encryptedStorage, _globalErrorHandler } = this._base;
    const [name, mobile] = [this.fullName().trim(), this.mobuleNum()];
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

  private async requestOTP(): Promise<string> {
    const owner = { ...this.owner(), RequestedID: this.userEmail };
    const outcome = await this.codes.request('unregistered', owner);
    if (outcome === 'sent') {
      this.isShowOTPPanel.set(true);
      this.wait.start(pause);
    }
    return requestMistake(outcome);
  }

  private owner() {
    const user = { UserCode: this.userEmail, UserEmail: this.userEmail };
    return { ...user, Flag: 'VERIFYMOBILEOTP', Ref_User_ID: 0 } as const;
  }
}
