import { inject, Injectable } from '@angular/core';
import { AppSessionObject, enAppSession } from './app-session';
import { EncryptedStorage } from './encrypted-storage';
import { Learner } from './learner';

/** What the server keeps of a learner, by its own names, and where the session has it. */
const members = {
  Ref_Domain_ID: enAppSession.domainID,
  UserCode: enAppSession.UserCode,
  EmailID: enAppSession.Email,
  FirstName: enAppSession.FirstName,
  MiddleName: enAppSession.MiddleName,
  LastName: enAppSession.LastName,
  Salutation: enAppSession.Salutation,
  ScreenName: enAppSession.ScreenName,
  MobileNumber: enAppSession.MobileNumber,
  PhoneNumber: enAppSession.PhoneNumber,
  Address: enAppSession.Address,
  CountryID: enAppSession.CountyID,
  Country: enAppSession.CountryName,
  StateID: enAppSession.StateID,
  state: enAppSession.StateName,
  CityID: enAppSession.CityID,
  city: enAppSession.CityName,
  UserImage: enAppSession.UserPhoto,
  TimeZoneID: enAppSession.TimeZoneID,
  DateFormateID: enAppSession.DateFormatID,
  Language: enAppSession.defaultLanguage,
  arn: enAppSession.arn,
  arnName: enAppSession.arnName,
  euin: enAppSession.euin,
};

export type Profile = Partial<Record<keyof typeof members, string>>;

/** The first name is the whole one, however many parts a sign-in brings. */
const otherNames: Profile = { MiddleName: '', LastName: '' };

/**
 * The learner's own record as their session knows it. Many sign-ins bring a few of its fields: what they
 * don't is missing here, and in a save, because the server leaves alone what it isn't told.
 */
@Injectable({ providedIn: 'root' })
export class OwnProfile {
  private readonly learner = inject(Learner);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);

  read(): Profile {
    const { FirstName, MiddleName, LastName, ...rest } = Object.fromEntries(
      Object.entries(members).map(([name, key]) => [name, this.text(key)]),
    ) as Required<Profile>;
    const name = [FirstName, MiddleName, LastName].filter(Boolean).join(' ');
    // The session may hold the sign-in name in place of an advisor's code.
    const euin = /@|^\d+$/.test(rest.euin) ? '' : rest.euin;
    const known = Object.entries({ ...rest, euin, UserImage: this.learner.picture() });
    return {
      ...Object.fromEntries(known.filter(([, value]) => value)),
      ...(name && { FirstName: name, ...otherNames }),
    };
  }

  /** Takes over what the server has taken. */
  write(changes: Profile): void {
    const all = { ...changes, ...(changes.FirstName && otherNames) };
    for (const [name, value] of Object.entries(all)) {
      this.storage.set(members[name as keyof Profile], value);
    }
  }

  /** Servers write "NA" where they have nothing. */
  private text(key: enAppSession): string {
    const text = this.session.text(key).trim();
    return text === 'NA' ? '' : text;
  }
}
