import { computed, inject, Injectable, signal } from '@angular/core';
import { AppSessionObject, CommonService, enAppSession, EncryptedStorage } from '@/appservices';
import { OwnProfile } from '@/core/session/own-profile';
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
  private readonly profile = inject(OwnProfile);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);
  private readonly pattern = inject(CommonService).inputPattern;
  readonly text = (key: enAppSession): string => this.session.text(key);

  readonly fields = signal<ProfileFields>(fieldsOf(this.profile.read()));
  readonly saved = signal<ProfileFields>(this.fields());
  readonly email = signal(this.text(enAppSession.Email));
  readonly languageData = signal<Language[]>([]);
  /** Mistakes show from the first try to save on. */
  readonly isTried = signal(false);
  /** The server has been asked to change something: one thing at a time, or one undoes the other. */
  readonly isBusy = signal(false);

  readonly nameMistake = computed(() => {
    const [typed, saved] = [this.fields().FirstName.trim(), this.saved().FirstName];
    return this.isTried() ? nameMistake(typed, saved, this.pattern) : '';
  });
  /** Investors and distributors sign in by an M-PIN, and have a mobile number of ten digits. */
  readonly isConsumer = /^(investor|distributor)$/i.test(
    this.text(enAppSession.UserTypeMaster) || this.text(enAppSession.UserType),
  );
  readonly mobile = computed(() => numberOf(this.fields().MobileNumber, this.isConsumer));
  /** A new number counts only when a code has proven it. */
  readonly hasNewMobile = computed(() => {
    const mobile = this.mobile();
    return mobile !== '' && mobile !== numberOf(this.saved().MobileNumber, this.isConsumer);
  });

  /** What waits for being saved. Of the mobile number a save can only take away: a new one waits for its code. */
  readonly changes = computed<Partial<ProfileFields>>(() => {
    const saved = this.saved();
    const typed = { ...this.fields(), MobileNumber: this.mobile() && saved.MobileNumber };
    return Object.fromEntries(
      Object.entries(typed)
        .map(([name, value]) => [name, value.trim()] as const)
        .filter(([name, value]) => value !== saved[name as keyof ProfileFields]),
    );
  });
  readonly hasChanges = computed(() => Object.keys(this.changes()).length > 0);

  /** Fills the page from the session, which the sign-in has filled. */
  load(): void {
    this.fields.set(fieldsOf(this.profile.read()));
    this.saved.set(this.fields());
    this.email.set(this.text(enAppSession.Email));
    this.rememberSignInName();
    this.isTried.set(false);
    const languages = JSON.parse(this.text(enAppSession.languageMaster) || '[]') as Language[];
    this.languageData.set(languages);
  }

  set(name: keyof ProfileFields, value: string): void {
    this.fields.update((fields) => ({ ...fields, [name]: value }));
  }

  /** The number that counts from now on, on the page and in the session. */
  confirmMobile(MobileNumber: string): void {
    this.confirm({ MobileNumber });
    this.set('MobileNumber', MobileNumber);
  }

  /** What the server has taken is the session's, too. */
  confirm(changes: Partial<ProfileFields>): void {
    this.profile.write(changes);
    this.saved.update((saved) => ({ ...saved, ...changes }));
    localStorage.setItem(StoredKeys.formerMobile, this.saved().MobileNumber);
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
