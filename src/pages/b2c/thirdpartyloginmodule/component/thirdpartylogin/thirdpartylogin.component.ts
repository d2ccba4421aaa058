import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute, type ParamMap } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession, MultiLingualService, MultiTenancy, Switches } from '@/appservices';
import { CaptchaValidationComponent } from '@/auth/captcha/captcha.module';
import { CodeStepComponent } from '@/auth/codes/codes.module';
import {
  DoorComponent,
  doorLook,
  type LanguageChoice,
  LanguageChoiceComponent,
} from '@/auth/door/door.module';
import { BaseComponent } from '@/core/base';
import { Events } from '@/core/events';
import { onPageEnter } from '@/core/navigation/page-entry';
import { decoded, webAddress } from '@/core/navigation/web-address';
import * as StoredKeys from '@/core/session/stored-keys';
import { PageKeys } from '@/logging/tables/page-keys';
import { AlertComponent } from '@/ui/alert.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { NoticeComponent } from '@/ui/notice.component';
import { PasswordFieldComponent } from '@/ui/password-field.component';
import { readyToType } from '@/ui/ready-to-type';
import { PartnerSignIn } from './partner-sign-in';

/** Where a partner's people sign in, and the organisation's own. */
@Component({
  selector: 'app-third-party-login',
  imports: [
    AlertComponent,
    CaptchaValidationComponent,
    CodeStepComponent,
    DoorComponent,
    LanguageChoiceComponent,
    NgTemplateOutlet,
    NoticeComponent,
    PasswordFieldComponent,
    TranslatePipe,
  ],
  providers: [PartnerSignIn],
  templateUrl: './thirdpartylogin.component.html',
  styleUrl: './thirdpartylogin.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ThirdPartyLoginComponent extends BaseComponent {
  private readonly destroyed = inject(DestroyRef);
  private readonly events = inject(Events);
  private readonly focus = focusNext();
  private readonly languages = inject(MultiLingualService);
  private readonly route = inject(ActivatedRoute);
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);
  private readonly userField = viewChild<ElementRef<HTMLInputElement>>('user');

  protected readonly signIn = inject(PartnerSignIn);
  protected readonly door = doorLook();
  protected readonly year = new Date().getFullYear();
  protected readonly look = signal({ corner: '', copyright: '', hasOwnServer: false });
  /** Empty where there is nothing to choose. */
  protected readonly choices = signal<LanguageChoice[]>([]);
  /** The partner's name; null for somebody who has nothing to do here. */
  protected readonly partner = onPageEnter(
    { key: PageKeys.PG_B2C_USER_THIRDPARTY_THIRDPARTYLOGIN },
    (params) => this.load(params),
  );
  /** The organisation's own people see its logo beside the form already. */
  protected readonly logo = computed(() => {
    const { brProjectLogo, brProjectLogoForTp } = this._base._commonService;
    const logo = webAddress(brProjectLogoForTp);
    return logo === webAddress(brProjectLogo) ? '' : logo;
  });

  constructor() {
    super();
    readyToType(this.userField);
    // The list may come after everything else that the page shows.
    const takeLanguages = () => void this.takeLanguages();
    this.events.subscribe('languagesLoaded', takeLanguages);
    this.destroyed.onDestroy(() => this.events.unsubscribe('languagesLoaded', takeLanguages));
  }

  protected async submit(event: Event, partner: string): Promise<void> {
    event.preventDefault();
    await this.signIn.submit(partner);
    this.focus(firstMistake);
  }

  /** With the page goes an attempt that nobody answers, so that no late answer opens a session. */
  protected reload(): void {
    location.reload();
  }

  protected change(code: string): void {
    this.languages.changeLanguage(code);
  }

  protected rememberme(isWanted: boolean): void {
    this.signIn.remember.set(isWanted);
    this.log('signin_rememberme');
  }

  protected redirectToManagePassword(event: Event): void {
    event.preventDefault();
    this.log('authentication_forgotmpin');
    this._base._navigation.navigate(['b2croot', 'passwordmanagement']);
  }

  protected RedirectToADFSServer(): void {
    this._base._navigation.navigate(['initiatesso']);
  }

  protected goBackToHome(): void {
    this.log('signin_backtohome');
    this._base._navigation.navigate(['b2chome']);
  }

  private async load(params: ParamMap): Promise<string | null> {
    const { _appSessionObject, _commonService, _encryptedStorage } = this._base;
    const name = decoded(params.get('tpid') ?? '');
    if (!name || name === 'null') return this.leave('b2chome');
    if (_appSessionObject.isSignedIn()) return this.leave('b2c/index');
    const answer = await firstValueFrom(_commonService.checkForThirdParty(name)).catch(() => null);
    // Somebody has gone on to another page or partner.
    const isLeft = this.route.snapshot.paramMap.get('tpid') !== params.get('tpid');
    if (isLeft || this.destroyed.destroyed) return null;
    const [partner] = Array.isArray(answer) ? answer : [];
    // Nothing is kept of a name that nobody knows: later sign-outs would lead there.
    if (!partner) return this.leave('b2cnotfound');
    localStorage.setItem(StoredKeys.partner, name);
    _encryptedStorage.set(enAppSession.thirdPartyName, name);
    _encryptedStorage.set(enAppSession.tpLogoUrl, partner.logoUrl);
    await Promise.all([this.dress(), this.takeLanguages(), this.signIn.configure()]);
    return name;
  }

  private async dress(): Promise<void> {
    this.tenancy.loadLogoManagement();
    this.tenancy.setProjetIconTitle();
    this.tenancy.setProjetIconTitleForTP();
    this._base._loggingService.initializeGoogleAnalytics();
    this.look.set({
      corner: await this.switches.value('txtTopRightText'),
      copyright: await this.switches.value('txtCopyright'),
      hasOwnServer: this.switches.isOn('rbtADFSSSO'),
    });
  }

  private async takeLanguages(): Promise<void> {
    const { _appSessionObject } = this._base;
    const stored = _appSessionObject.text(enAppSession.languageMaster) || '[]';
    const languages = JSON.parse(stored) as LanguageChoice[];
    const isOffered =
      languages.length > 1 &&
      (await this.switches.value('rbtShowLanguageDropdown')).toUpperCase() !== 'NO';
    this.choices.set(isOffered ? languages : []);
  }

  private leave(page: string): null {
    this._base._navigation.navigate([page]);
    return null;
  }

  private log(event: string): void {
    void this._base._loggingService.setEventslog(`event_qmemployee_${event}`, 'Click');
  }
}
