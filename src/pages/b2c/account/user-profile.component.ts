/*
 * Runs the learner's account page: it fills the form, saves or drops the edits, and opens the
 * dialogs for picture, contact data and mobile number. ProfileState holds both the typed and the
 * confirmed values; the component provides it together with ProfileSaving, so both work on one
 * instance that lives as long as the page. Entering the page loads that state from the session and
 * lays unsaved words from before over it. ProfileService is not provided here and has to come from
 * an injector further out.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { _, TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { CodeStepComponent } from '@/auth/codes/codes.exports';
import { BaseComponent } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import { dayFormats } from '@/core/language/day-format';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import { Learner } from '@/core/session/learner';
import { keepsWords } from '@/core/session/left-words';
import { activityLog } from '@/logging/activity-log';
import { PageKeys } from '@/logging/tables/page-keys';
import { AlertComponent } from '@/ui/alert.component';
import { DialogComponent } from '@/ui/dialog.component';
import { FaceComponent } from '@/ui/face.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { IconComponent } from '@/ui/icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { ClearOfflineDataComponent } from './clear-offline-data.component';
import { ContactDialogComponent } from './contact-dialog.component';
import { MobileCheck } from './mobile-check';
import { PictureDialogComponent } from './picture-dialog.component';
import { numberMistake } from './contact-rules';
import { dateFormat } from './profile-record';
import { ProfileSaving } from './profile-saving';
import { ProfileService, type TimeZone } from './profile-service';
import { ProfileState } from './profile-state';

/** The learner's own account: who they are to the organisation, and how the app talks to them. */
@Component({
  selector: 'app-user-profile',
  imports: [
    AlertComponent,
    ClearOfflineDataComponent,
    CodeStepComponent,
    ContactDialogComponent,
    ControlDirective,
    DialogComponent,
    FaceComponent,
    FieldComponent,
    IconComponent,
    NoticeComponent,
    PageNameComponent,
    PictureDialogComponent,
    TranslatePipe,
  ],
  providers: [MobileCheck, ProfileSaving, ProfileState],
  templateUrl: './user-profile.component.html',
  styleUrl: './user-profile.component.css',
  host: { '(window:pagehide)': 'check.leaveAtOnce()' },
})
export class UserProfileComponent extends BaseComponent {
  private readonly recordVisit = activityLog({ type: _('MYACCOUNT') });
  private readonly focus = focusNext();
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly saving = inject(ProfileSaving);
  private readonly service = inject(ProfileService);
  private readonly switches = inject(Switches);
  protected readonly check = inject(MobileCheck);
  protected readonly learner = inject(Learner);
  protected readonly state = inject(ProfileState);

  protected readonly isPhone = this._base._commonService.isMobile();
  protected readonly dateFormat = dateFormat;
  /**
   * Empty until the zones arrive, and it stays so when the call fails; hasTimeZone is false for
   * that long.
   */
  protected readonly timeZoneData = signal<TimeZone[]>([]);
  /** Accounts that another system has opened have the zone 0, which is none. */
  protected readonly hasTimeZone = computed(() =>
    this.timeZoneData().some((one) =>
      this.same(one.Ref_TimeZone_ID, this.state.saved().TimeZoneID),
    ),
  );
  /** People whom another system has signed in bring none. */
  protected readonly hasDateFormat = computed(() => this.state.saved().DateFormateID in dayFormats);
  /** The number that was to be verified, and can't be. */
  private readonly refusedNumber = signal('');
  /**
   * Shows a mistake only for the very number that verify() was last pressed on. If that was 98765,
   * refusedNumber is 98765 and its mistake shows; one more digit makes mobile() differ, and the
   * result is '' until the next verify(). The check for '' is needed because refusedNumber itself
   * starts as ''. The call inside goes to the imported function, not to this field.
   */
  protected readonly numberMistake = computed(() => {
    const number = this.state.mobile();
    const { MobileNumber } = this.state.saved();
    return number !== '' && number === this.refusedNumber()
      ? numberMistake(number, MobileNumber, this.state.isConsumer)
      : '';
  });
  protected readonly changesPicture = signal(false);
  protected readonly changesContact = signal(false);
  protected readonly isMPINvisible = signal(false);
  /**
   * Empty until the page is entered. A code such as E1024 is then shown as it stands, while one
   * with an @ makes signInName follow the current email().
   */
  private readonly userCode = signal('');
  /** Who has registered with an address keeps it as their user code, also when they have another one by now. */
  protected readonly signInName = computed(() =>
    this.userCode().includes('@') ? this.state.email() : this.userCode(),
  );

  /**
   * Hands over only the changed fields, so that on return the others keep what the session says. A
   * new mobile number is not among the changes and is therefore not kept.
   */
  private readonly writing = keepsWords(
    () => 'profile',
    () => (this.state.hasChanges() ? this.state.changes() : undefined),
  );
  protected readonly page = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_ACCOUNT,
      view: 'evt_vpv_tracking_profile',
      name: pageNames.profile,
    },
    () => {
      // Must run before the next line, since it overwrites all the fields and would wipe out the
      // words found.
      this.state.load();
      // Only the fields are patched, not the saved values, so the words found count as unsaved
      // changes again. Finding undefined adds nothing.
      this.state.fields.update((fields) => ({ ...fields, ...this.writing.found() }));
      this.learner.read();
      this.userCode.set(this.state.text(enAppSession.UserCode));
      this.isMPINvisible.set(this.switches.isOn('rbtIsForgotPasswordAllowed'));
      this.recordVisit({ section: _('MYPROFILE'), action: _('EDTIPPROFILECLICK') });
      // Not awaited: the entry is reported as done while the zones are still on their way.
      void this.loadTimeZones();
      return Promise.resolve(true);
    },
  );

  constructor() {
    super();
    // Going to another page of the app destroys the component but fires no pagehide, which the
    // host listener waits for. Each way of leaving thus needs its own call.
    inject(DestroyRef).onDestroy(() => this.check.leave());
  }

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    // The saving sets isBusy before its first await, so a second submit during the wait ends here,
    // as does one during another change.
    if (this.state.isBusy()) return;
    this.log('event_qmy_myaccount_update');
    // The kept words are dropped only after a confirmed save. False also comes from a refusal by
    // the server, when the form itself may have no mistake.
    if (await this.saving.submit()) this.writing.forget();
    else this.focus(firstMistake);
  }

  protected cancel(): void {
    this.log('event_qmy_myaccount_update_cancel');
    // Puts the session's values back before leaving, so that the dropped edits no longer count as
    // changes to be kept.
    this.state.load();
    this._base._navigation.route = this.route;
    this._base._navigation.navigate(['/index']);
  }

  protected changePicture(): void {
    this.log('event_qmy_myaccount_upload');
    this._base._alertService.hide();
    this.changesPicture.set(true);
  }

  protected verify(): void {
    // Set first, because numberMistake compares the typed number with it and is worked out anew
    // when the next line reads it.
    this.refusedNumber.set(this.state.mobile());
    if (this.numberMistake()) this.focus(firstMistake);
    else void this.check.loadMobileModal();
  }

  /** The button that opened the dialog goes with the new number, and the focus would go with it. */
  protected async endCheck(step: Promise<void>): Promise<void> {
    // The step is already running when it is passed in, and isOpen() tells the outcome only after
    // it has ended. While the dialog stays open, the focus is left where it is.
    await step;
    if (!this.check.isOpen()) this.focus('[name=mobile]');
  }

  protected redirectToPasswordmanagement(): void {
    this.log('event_qmy_myaccount_mpin_setting');
    // Consumers are settled first, whatever the switch below says.
    if (this.state.isConsumer)
      return this._base._navigation.navigate(['b2c', 'passwordmanagement']);
    // Organisations with sign-in fields of their own change passwords on a page outside the frame.
    if (this.switches.isOn('rbtIsNewSignup')) {
      void this.router.navigate(['/managepassword', 'changepassword']);
    } else {
      this._base._navigation.navigate(['passwordmanagement', 'changepassword']);
    }
  }

  /**
   * Ids come as numbers from the server and as text from the profile: 42 and '42' match here,
   * though === alone would part them. Letter case is ignored, but '042' and 42 stay different.
   */
  protected same(one: string | number, other: string | number): boolean {
    return String(one).toLowerCase() === String(other).toLowerCase();
  }

  private async loadTimeZones(): Promise<void> {
    // A failed call, or one that ends without a value, becomes null like an empty answer, and the
    // list stays as it was.
    const zones = await firstValueFrom(this.service.getTimeZoneMaster()).catch(() => null);
    if (zones) this.timeZoneData.set(zones);
  }

  private log(event: string): void {
    void this._base._loggingService.setEventslog(event, 'Click');
  }
}
