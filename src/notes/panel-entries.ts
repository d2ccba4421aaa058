/** A note or a suggestion as the panel shows it. */
export interface Entry {
  id: number;
  text: string;
  /** Where in the content it was written; "" for nowhere in particular. */
  place: string;
  time: string;
  /** The content it belongs to, and what that belongs to. */
  about: string;
  isBookmarked: boolean;
  author: string;
  photo: string;
}

export interface NoteInfo {
  NoteId: number;
  Note: string;
  NoteOn: string;
  ReferenceObjectName: string;
  SubReferenceObjectName: string;
  objNoteUserFlagInfoList?: unknown[] | null;
}

export interface SuggestionInfo {
  SuggestionId: number;
  Suggestion: string;
  SuggestionOn: string;
  UserName: string;
  UserPhoto?: string | null;
  ReferenceObjectName: string;
  SubReferenceObjectName: string;
}

const aboutOf = (info: NoteInfo | SuggestionInfo): string =>
  [info.ReferenceObjectName, info.SubReferenceObjectName].filter(Boolean).join(' | ');

/** The server writes "10:15AM". */
const timeText = (time: string): string => time.replace(/\s*([AP]M)$/, ' $1');

/** The place follows its text behind a separator that nobody types. */
function splitPlace(written: string, separator: string) {
  const [text = '', place = ''] = written.split(separator);
  return { text, place };
}

export const joinPlace = (text: string, place: string, separator: string): string =>
  place ? text + separator + place : text;

export const noteEntry = (info: NoteInfo, separator: string): Entry => ({
  id: info.NoteId,
  ...splitPlace(info.Note, separator),
  time: timeText(info.NoteOn),
  about: aboutOf(info),
  isBookmarked: !!info.objNoteUserFlagInfoList?.length,
  author: '',
  photo: '',
});

export const suggestionEntry = (info: SuggestionInfo, separator: string): Entry => ({
  id: info.SuggestionId,
  ...splitPlace(info.Suggestion, separator),
  time: timeText(info.SuggestionOn),
  about: aboutOf(info),
  isBookmarked: false,
  author: info.UserName,
  photo: info.UserPhoto ?? '',
});

/** Days with slashes have the day first, as everywhere in the LMS. */
export function readTime(text: string): number {
  const [, day, month, rest] = /^(\d\d?)\/(\d\d?)\/(.*)$/s.exec(text) ?? [];
  return Date.parse(day && Number(month) <= 12 ? `${month}/${day}/${rest}` : text);
}

export type Order = 'newerFirst' | 'oldestFirst';

/** Entries of the same time keep their order; those whose time nobody can read come last. */
export function sortByTime(entries: Entry[], order: Order): Entry[] {
  const times = new Map(entries.map((entry) => [entry, readTime(entry.time)]));
  const sign = order === 'newerFirst' ? -1 : 1;
  return entries.toSorted((one, other) => {
    const [a = NaN, b = NaN] = [times.get(one), times.get(other)];
    if (Number.isNaN(a) || Number.isNaN(b))
      return Number(Number.isNaN(a)) - Number(Number.isNaN(b));
    return sign * (a - b);
  });
}

/** A position in a recording: 65 s are "1:5", a whole minute is "1:". */
export function secondsToHms(position: number): string {
  const whole = Math.round(position);
  const [hours, minutes, seconds] = [whole / 3600, (whole / 60) % 60, whole % 60].map(Math.floor);
  return `${hours ? `${hours}:` : ''}${minutes || 0}:${seconds || ''}`;
}
