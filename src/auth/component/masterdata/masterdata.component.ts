/*
 * Shows a form for the mandatory master data that the stored user lacks, and saves what is filled
 * in. When the page is entered, load() asks the service what is missing and fetches the choices
 * into the fields signal. Input comes back through fill(), and save() posts the trimmed values,
 * then writes them into the session and leaves through goOn(). The user is parsed anew from
 * storage wherever it is needed, so a change to it lasts only if it is written back.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { answerOf } from '@/core/server/answer-of';
import { OwnProfile } from '@/core/session/own-profile';
import * as StoredKeys from '@/core/session/stored-keys';
import { AlertComponent } from '@/ui/alert.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { isSameMaster, MasterDataService, type MissingMaster } from '../../master-data-service';
import type { SignInResult } from '../../session/sign-in-result';
import { userMasterText } from '../../user-masters';
import { Landing } from '../../landing/landing';

interface MasterList {
  MasterData?: { Id: number | string; Name: string }[];
}

interface MasterField extends MissingMaster {
  /** What the learner may choose from; without any the value is typed. */
  choices: string[];
}

/** Asks for the data that the organisation wants of everybody and this learner still lacks. */
@Component({
  selector: 'app-masterdata',
  imports: [AlertComponent, ControlDirective, FieldComponent, TranslatePipe],
  templateUrl: './masterdata.component.html',
  styles: `
    form {
      max-width: 480px;
      margin: var(--gap-l) auto;
      padding: var(--gap-l);
    }
  `,
})
export class MasterDataComponent extends BaseComponent {
  private readonly _masterDataService = inject(MasterDataService);
  private readonly landing = inject(Landing);
  private readonly profile = inject(OwnProfile);
  private readonly focus = focusNext();

  protected readonly fields = signal<MasterField[]>([]);
  /**
   * Turned on by the first attempt to save and not turned off again: from then on mistakes come
   * and go as people type.
   */
  protected readonly submitted = signal(false);
  protected readonly busy = signal(false);

  constructor() {
    super();
    onPageEnter(() => void this.load());
  }

  /**
   * Gives a message key, or '' when there is nothing to report. Blanks alone count as missing,
   * because save() would trim them to nothing.
   */
  protected mistakeIn({ data }: MasterField): string {
    return this.submitted() && !data.trim() ? 'MASTERDATAMISSING' : '';
  }

  /**
   * Puts a new object into a new array, since a signal compares by identity and would not notice a
   * changed entry. The label is the key: two fields with the same label would both get the value.
   */
  protected fill(field: MasterField, value: string): void {
    this.fields.update((all) =>
      all.map((one) => (one.label === field.label ? { ...one, data: value } : one)),
    );
  }

  protected async save(event: Event): Promise<void> {
    event.preventDefault();
    // Without fields, as while the lists are still being fetched, there is nothing to post. The
    // busy check keeps a second submit from posting twice.
    if (this.busy() || !this.fields().length) return;
    this.submitted.set(true);
    if (this.fields().some((field) => this.mistakeIn(field))) {
      this.focus(firstMistake);
      return;
    }
    this.busy.set(true);
    try {
      const UserMaster = userMasterText(
        this.fields().map(({ label, data }) => [label, data.trim()]),
      );
      // UserMaster comes after the spread so that the new text replaces one that the profile
      // already holds.
      const record = { ...this.profile.read(), UserMaster };
      await answerOf(this._masterDataService.postMasterData(record));
      // Only after the server has answered: a failed post throws before this and leaves the
      // session as it was.
      this.remember();
      await this.goOn();
    } catch (error) {
      this._base._globalErrorHandler.logError(error, 'auth', 'masterdata.component', 'save()');
      this._base._alertService.error('MASTERDATAFAILED');
    }
    // Reached after a failure too, since the catch doesn't throw again, so people can try once
    // more.
    this.busy.set(false);
  }

  private async load(): Promise<void> {
    if (this._masterDataService.checkMandatoryLength(this.user()) === 0) await this.goOn();
    this._base._commonService.showMainUI(true);
    const missing = this._masterDataService.labelMasterData;
    // The lists are fetched side by side, yet the fields keep the order of the missing masters.
    // One failing list doesn't reject the whole, because withChoices() catches it.
    this.fields.set(await Promise.all(missing.map((master) => this.withChoices(master))));
  }

  /** A list that fails, or doesn't come, leaves the field to be typed. */
  private async withChoices(master: MissingMaster): Promise<MasterField> {
    const { domainId } = this._base._appSessionObject;
    const lists = await answerOf(
      this._masterDataService.getMasterData<MasterList>(master.label, domainId),
      10_000,
    ).catch(() => []);
    // Only the first element of the answer counts: [{ MasterData: [{ Id: 1, Name: 'Nurse' }] }]
    // gives ['Nurse'], and an empty answer gives no choices.
    return { ...master, choices: (lists[0]?.MasterData ?? []).map(({ Name }) => Name) };
  }

  /** To the page that a link had asked for, else to where every sign-in ends. */
  private async goOn(): Promise<void> {
    const route = JSON.parse(localStorage.getItem(StoredKeys.pageAfterMasterData) ?? '[]') as
      string | string[];
    // Removed before leaving, so that the stored page is used once and doesn't divert a later
    // visit.
    localStorage.removeItem(StoredKeys.pageAfterMasterData);
    // The stored page may be one string or a list of parts: '/a' becomes ['/a'], while ['/a', 'b']
    // stays as it is. An empty string or list has length 0 and leads to the landing.
    if (route.length) this._base._navigation.navigate([route].flat());
    else await this.landing.redirectToModule();
  }

  /** The session knows the new values too, so that nobody is asked twice. */
  private remember(): void {
    const user = this.user();
    const filled = this.fields().map(({ label, data }) => ({
      UserMaster_Name: label,
      UserMasterData_Name: data.trim(),
    }));
    // Rows of a master that was just filled in are dropped here and added anew below, so each of
    // these has one row with the latest value.
    const others = (user.UserMasters ?? []).filter(
      (row) => !filled.some((own) => isSameMaster(own.UserMaster_Name, row.UserMaster_Name)),
    );
    user.UserMasters = [...others, ...filled];
    const { _encryptedStorage } = this._base;
    // The rows are stored twice, on their own and inside the user, and both entries have to agree.
    _encryptedStorage.set(enAppSession.UserMasters, JSON.stringify(user.UserMasters));
    _encryptedStorage.set(enAppSession.currentUser, JSON.stringify(user));
  }

  /**
   * Parses a fresh copy at each call. Without a stored user it is an empty object, so its lists
   * can be undefined.
   */
  private user(): SignInResult {
    return JSON.parse(
      this._base._appSessionObject.text(enAppSession.currentUser) || '{}',
    ) as SignInResult;
  }
}
