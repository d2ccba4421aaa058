/** Which keys and texts the fields of forms take. A key is named as in `KeyboardEvent.key`. */

const alwaysAllowed = ['Backspace', 'Tab', 'End', 'Home'];
const isDigit = (key: string) => /^[0-9]$/.test(key);

/** One to three digits. */
export const takesShortNumber = (text: string, key: string): boolean =>
  alwaysAllowed.includes(key) || /^\d{1,3}$/.test(text + key);

/** A text that begins with a digit and has one "." at most. */
export const takesDecimal = (text: string, key: string): boolean =>
  alwaysAllowed.includes(key) || (!(key === '.' && text.includes('.')) && /^\d/.test(text + key));

export interface NumberForm {
  allowDecimals: boolean;
  allowSign: boolean;
  decimalSeparator: string;
}

export function takesNumberKey(
  form: NumberForm,
  text: string,
  caret: number,
  { key, ctrlKey = false, metaKey = false }: Pick<KeyboardEvent, 'key'> & Partial<KeyboardEvent>,
): boolean {
  if (['Backspace', 'ArrowLeft', 'ArrowRight', 'Escape', 'Tab'].includes(key)) return true;
  if ((ctrlKey || metaKey) && ['a', 'c', 'v', 'x'].includes(key)) return true;
  const separator = form.decimalSeparator;
  if (key === (separator === '.' ? '.' : ',')) {
    const beforeSign = text.includes('-') && caret <= 1;
    return form.allowDecimals && !text.includes(separator) && !beforeSign;
  }
  if (key === '-') {
    return form.allowSign && !text.includes('-') && !text.startsWith(separator) && caret === 0;
  }
  return isDigit(key);
}

/** The text as a whole number or decimal of this form; "0" when it is none. */
export function validNumber(form: NumberForm, text: string): string {
  const separator = form.decimalSeparator;
  let number = text.startsWith(separator) ? `0${text}` : text;
  if (number.endsWith(separator)) number += '0';
  // Without a sign and decimals an empty field may stay empty.
  const digits = form.allowSign || form.allowDecimals ? '\\d+' : '\\d*';
  const sign = form.allowSign ? '-?' : '';
  const decimals = form.allowDecimals ? `(${escapeRegExp(separator)}\\d+)?` : '';
  return new RegExp(`^${sign}${digits}${decimals}$`).test(number) ? number : '0';
}

const specialCharacters = '`~!@#$%^&*()+={}|[]\\:\';"<>?,./';

export interface PlainTextForm {
  AllowNumber: boolean;
  /** Special characters that the field takes all the same. */
  AllowSpecialChar: string | string[];
}

export function isPlainText({ AllowNumber, AllowSpecialChar }: PlainTextForm, text: string) {
  return [...text].every(
    (character) =>
      (AllowNumber || !isDigit(character)) &&
      (!specialCharacters.includes(character) || AllowSpecialChar.includes(character)),
  );
}

export function takesPlainKey(form: PlainTextForm, text: string, key: string): boolean {
  if (!form.AllowNumber && alwaysAllowed.includes(key)) return true;
  if (!form.AllowNumber && isDigit(key)) return false;
  return isPlainText({ ...form, AllowNumber: true }, text + key);
}

export const escapeRegExp = (text: string): string => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
