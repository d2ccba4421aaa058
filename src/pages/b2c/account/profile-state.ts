import { computed, inject, Injectable, signal } from '@angular/core';
import { AppSessionObject, CommonService, enAppSession, EncryptedStorage } from '@/appservices';
import * as StoredKeys from '@/core/session/stored-keys';
import { numberOf } from './contact-rules';
import { fieldsOf, nameMistake, type ProfileFields } from './profile-record';

export interface Language {
  Language_Name: string;
  Language_Code: string;
}

/** The profile as the learner has it on the page, and as it was last confirmed. */
@Injectable()
export class ProfileState {
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);
  private readonly pattern = inject(CommonService).inputPattern;
  readonly text = (key: enAppSession): string => this.session.text(key);

  readonly fields = signal<ProfileFields>(fieldsOf(this.text));
  readonly saved = signal<ProfileFields>(this.fields());
  readonly email = signal(this.text(enAppSession.Email));
  readonly languageData = signal<Language[]>([]);
  /** Mistakes show from the first try to save on. */
  readonly isTried = signal(false);
  /** The server has been asked to change something: one thing at a time, or one undoes the other. */
  readonly isBusy = signal(false);

  readonly nameMistake = computed(() =>
    this.isTried() ? nameMistake(this.fields().name.trim(), this.saved().name, this.pattern) : '',
  );
  /** Investors and distributors sign in by a number of ten digits. */
  readonly isConsumer = this.text(enAppSession.UserTypeMaster) !== '';
  readonly mobile = computed(() => numberOf(this.fields().mobile, this.isConsumer));
  /** A new number counts only when a code has proven it. */
  readonly hasNewMobile = computed(() => {
    const mobile = this.mobile();
    return mobile !== '' && mobile !== this.saved().mobile;
  });

  /** Something waits for being saved. A new mobile number can't be: that waits for its code. */
  readonly hasChanges = computed(() => {
    const [typed, saved] = [this.fields(), this.saved()];
    const names = Object.keys(typed) as (keyof ProfileFields)[];
    return names.some(
      (name) => typed[name] !== saved[name] && !(name === 'mobile' && this.hasNewMobile()),
    );
  });

  /** Fills the page from the session, which the sign-in has filled. */
  load(): void {
    this.fields.set(this.saved());
    this.renew();
    this.isTried.set(false);
    const languages = JSON.parse(this.text(enAppSession.languageMaster) || '[]') as Language[];
    this.languageData.set(languages);
  }

  /** Takes over what the session has learnt since, but nothing over what somebody is changing. */
  renew(): void {
    const [typed, old, now] = [this.fields(), this.saved(), fieldsOf(this.text)];
    const changed = Object.entries(typed).filter(
      ([name, value]) => value !== old[name as keyof ProfileFields],
    );
    this.saved.set(now);
    this.fields.set({ ...now, ...Object.fromEntries(changed) });
    this.email.set(this.text(enAppSession.Email));
    this.rememberSignInName();
  }

  set<Name extends keyof ProfileFields>(name: Name, value: ProfileFields[Name]): void {
    this.fields.update((fields) => ({ ...fields, [name]: value }));
  }

  /** The number that counts from now on, on the page and in the session. */
  confirmMobile(mobile: string): void {
    this.store(enAppSession.MobileNumber, mobile);
    localStorage.setItem(StoredKeys.formerMobile, mobile);
    this.set('mobile', mobile);
    this.saved.update((saved) => ({ ...saved, mobile }));
  }

  /** What the server has taken is the session's, too. */
  confirm(fields: ProfileFields): void {
    const { store } = this;
    store(enAppSession.FirstName, fields.name);
    store(enAppSession.MiddleName, '');
    store(enAppSession.LastName, '');
    store(enAppSession.PhoneNumber, fields.phone);
    store(enAppSession.MobileNumber, fields.mobile);
    store(enAppSession.defaultLanguage, fields.language);
    store(enAppSession.TimeZoneID, fields.timeZone);
    store(enAppSession.DateFormatID, fields.dateFormat);
    localStorage.setItem(StoredKeys.formerMobile, fields.mobile);
    this.saved.set(fields);
    this.rememberSignInName();
  }

  /** The next sign-in offers the new address to whoever is remembered by the old one. */
  rememberEmail(email: string): void {
    const name = this.text(enAppSession.username);
    // A partner's people are remembered with their partner.
    const partner = name.slice(0, name.lastIndexOf('\n') + 1);
    const isByEmail = name.toLowerCase() === (partner + this.email()).toLowerCase();
    if (name && isByEmail) this.store(enAppSession.username, partner + email);
    if (this.text(enAppSession.qmyEUINtype) === '1') this.store(enAppSession.euin, email);
  }

  /** Some consumers sign in with their address or number in place of an advisor's code. */
  private rememberSignInName(): void {
    const type = this.text(enAppSession.qmyEUINtype);
    if (type === '1') this.store(enAppSession.euin, this.text(enAppSession.Email));
    if (type === '2') this.store(enAppSession.euin, this.text(enAppSession.MobileNumber));
  }

  private readonly store = (key: enAppSession, value: string): void => this.storage.set(key, value);
}
