import { _ } from '@ngx-translate/core';
import { dayFormats } from '@/core/language/day-format';
import type { Profile } from '@/core/session/own-profile';
import { base64ToText } from '@/wire/base64';

/** What the learner can change with one save, by the server's names: the first name is the whole one. */
const none = {
  FirstName: '',
  PhoneNumber: '',
  MobileNumber: '',
  Language: '',
  TimeZoneID: '',
  DateFormateID: '',
};
export type ProfileFields = typeof none;

export const fieldsOf = (profile: Profile): ProfileFields => ({
  ...none,
  ...Object.fromEntries(Object.entries(profile).filter(([name]) => name in none)),
});

export const dateFormat = Object.entries(dayFormats).map(([DateFormateID, DateFormate]) => ({
  DateFormate,
  DateFormateID,
}));

/** Writing marks that join letters in some scripts. */
const joiners = /[\u200c\u200d]/g;

/** What is wrong with a name, as a translation key. One that was saved before is always fine. */
export function nameMistake(name: string, saved: string, pattern: string): string {
  if (!name) return _('NAME_MISSING');
  if (name === saved) return '';
  return new RegExp(pattern, 'u').test(name.replace(joiners, '')) ? '' : _('NAME_WRONG');
}

/** The one answer that means success, as the server spells it. */
export const isConfirmed = (answer: { message?: string } | null): boolean =>
  answer?.message?.toUpperCase() === 'USER DEATILS UPDATE SUCCESSFULLY';

/** What is wrong with a picture, as a translation key. */
export function pictureMistake(file: Pick<File, 'type' | 'size'>): string {
  if (!['image/jpeg', 'image/jpg', 'image/png'].includes(file.type)) {
    return _('VALIDATIONIMAGETYPE');
  }
  return file.size < 3_000_000 ? '' : _('VALIDATEIMAGESIZE');
}

/** Some organisations' servers name files in Base64, three times over. */
export function decodedPath(path: string): string {
  let decoded = path;
  try {
    for (let time = 0; time < 3; time++) decoded = base64ToText(decoded);
  } catch {
    // It was not encoded so often.
  }
  return decoded;
}
