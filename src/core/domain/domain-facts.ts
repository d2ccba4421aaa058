import { readDenial, readText, readWord } from '@/wire/answers';
import { languageTag } from '../language/language-tag';
import type { LanguageRow, SwitchOptionsRow } from './replies';
import type { SwitchKey } from './tables/switch-keys';

/** Gives the value of a switch; the empty text for one that the domain lacks. */
export type SwitchValue = (key: SwitchKey) => string;

/** The switch groups of a reply, in the order in which lookups go through them. */
export function switchGroups(row: SwitchOptionsRow): unknown[] {
  return [
    row.TextBoxOptions,
    row.BrowseOptions,
    row.CheckBoxOptions,
    row.DropDownOptions,
    row.ListBoxOptions,
    row.RadioButtonOptions,
    row.TextFieldOptions,
  ]
    .filter((options) => options !== '')
    .map((options) => JSON.parse(options ?? 'null') as unknown);
}

/** How pages for everybody look: as the client firm's own, or the usual way, also where none is chosen. */
export type PageLayout = 'template5' | 'template6';

export const pageLayout = (template = ''): PageLayout =>
  template.toLowerCase() === 'template5' ? 'template5' : 'template6';

/** What the whole app consults about its domain. */
export interface DomainFacts {
  currentDomainModel: string;
  currentDomainTemplate: string;
  isCompleteVersion: string;
  activeModuleName: string;
  topicStructure: string;
  loginJourny: string;
  rbtInterface: string;
  txtLandingPageDefaultURL: string;
}

export function domainFacts(value: SwitchValue): DomainFacts {
  const lower = (key: SwitchKey) => value(key).toLowerCase();
  const model = readWord(value('rbtBusinessModel'));
  const template = lower('ddlTemplates');
  return {
    // What "both" are served with also serves an organisation that says nothing.
    currentDomainModel: ['b2c', 'coaching'].includes(model) ? model : 'b2b',
    currentDomainTemplate: template === 'none' ? 'template1' : template,
    isCompleteVersion: readDenial(value('rbtCompleteVersionOfLMS')) ? 'no' : 'yes',
    activeModuleName: lower('ddlChooseRequiringModule'),
    topicStructure: value('ddlTopicStructure'),
    loginJourny: lower('rbtLoginJourney'),
    rbtInterface: value('rbtInterface'),
    txtLandingPageDefaultURL: lower('txtLandingPageDefaultURL'),
  };
}

/** Columns of fixed width fill codes up with blanks; a code of several words names no language. */
export const usableLanguages = (languages: LanguageRow[]): LanguageRow[] =>
  languages
    .map((row) => ({ ...row, Language_Code: languageTag(readText(row.Language_Code)) }))
    .filter(({ Language_Code }) => Language_Code !== '');

/** The code of the language that a domain names as its own; English where it names none. */
export function languageCode(languages: LanguageRow[], name: string): string {
  const row = languages.find((language) => readWord(language.Language_Name) === readWord(name));
  return row?.Language_Code ?? 'en';
}
