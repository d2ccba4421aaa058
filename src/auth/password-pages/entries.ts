import { _ } from '@ngx-translate/core';
import { passwordMistakes } from '../password/password.exports';
import type { Look } from './password-page';

export interface Entries {
  current: string;
  first: string;
  second: string;
}

const none: Entries = { current: '', first: '', second: '' };

/** What is wrong with each entry, as translation keys. `known`: the present password, if we know it. */
export function entryMistakes(
  { current, first, second }: Entries,
  { asksCurrent, rule, pin }: Pick<Look, 'asksCurrent' | 'rule' | 'pin'>,
  known: string,
): Entries {
  if (asksCurrent) {
    if (!current) return { ...none, current: _('CURRENT_PASS_REQUIRED') };
    if (first && first === current) return { ...none, first: _('NOTSAMEASCURRENT') };
    if (known && known !== current) return { ...none, current: _('CURRENTPASSWORDINCORRECT') };
  }
  return { ...none, ...passwordMistakes(first, second, rule, pin) };
}
