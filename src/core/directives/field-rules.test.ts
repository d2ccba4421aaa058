import {
  isPlainText,
  takesDecimal,
  takesNumberKey,
  takesPlainKey,
  takesShortNumber,
  validNumber,
} from './field-rules';

it.each([
  ['12', '3', true],
  ['123', '4', false],
  ['12', 'Home', true],
  ['12', 'ArrowLeft', false],
  ['', 'a', false],
])('a short number %j takes the key %j: %j', (text, key, takes) =>
  expect(takesShortNumber(text, key)).toBe(takes),
);

it.each([
  ['', '.', false],
  ['', 'a', false],
  ['', '7', true],
  ['7', '.', true],
  ['7.5', '.', false],
  ['7', 'a', true],
])('a decimal %j takes the key %j: %j', (text, key, takes) =>
  expect(takesDecimal(text, key)).toBe(takes),
);

const decimal = { allowDecimals: true, allowSign: false, decimalSeparator: '.' };
const whole = { ...decimal, allowDecimals: false };
const signed = { ...decimal, allowSign: true };
const comma = { ...decimal, decimalSeparator: ',' };

it.each([
  [decimal, '', 0, { key: '5' }, true],
  [decimal, '', 0, { key: 'v' }, false],
  [decimal, '', 0, { key: 'v', ctrlKey: true }, true],
  [decimal, '1.5', 3, { key: '.' }, false],
  [whole, '1', 1, { key: '.' }, false],
  [decimal, '5', 0, { key: '-' }, false],
  [signed, '5', 0, { key: '-' }, true],
  [signed, '5', 1, { key: '-' }, false],
  [signed, '.5', 0, { key: '-' }, false],
  [signed, '-5', 1, { key: '.' }, false],
  [signed, '-5', 2, { key: '.' }, true],
  [comma, '1', 1, { key: ',' }, true],
  [comma, '1', 1, { key: '.' }, false],
])('a number field %j with %j, caret at %i, takes %j: %j', (form, text, caret, key, takes) =>
  expect(takesNumberKey(form, text, caret, key)).toBe(takes),
);

it.each([
  [decimal, '.5', '0.5'],
  [decimal, '5.', '5.0'],
  [decimal, '1a5', '0'],
  [decimal, '-3', '0'],
  [decimal, '', '0'],
  [whole, '', ''],
  [whole, '1.5', '0'],
  [signed, '-3.25', '-3.25'],
  [comma, '1,5', '1,5'],
])('makes %j of the pasted text %j a valid %j', (form, text, value) =>
  expect(validNumber(form, text)).toBe(value),
);

const plain = { AllowNumber: true, AllowSpecialChar: [] };
const paths = { AllowNumber: true, AllowSpecialChar: './' };
const words = { AllowNumber: false, AllowSpecialChar: [] };

it.each([
  [plain, 'a', 'é', true],
  [plain, 'a', '-', true],
  [plain, 'a', '.', false],
  [paths, 'a', '.', true],
  [paths, 'a', '@', false],
  [words, 'a', '7', false],
  [words, 'a@', 'Backspace', true],
  [plain, 'a@', 'Backspace', false],
])('a text field %j with %j takes the key %j: %j', (form, text, key, takes) =>
  expect(takesPlainKey(form, text, key)).toBe(takes),
);

it('refuses a pasted text with a digit or a special character as a whole', () => {
  expect(isPlainText(plain, 'name@home')).toBe(false);
  expect(isPlainText(plain, 'Room 7 - left_side')).toBe(true);
  expect(isPlainText(words, 'Room 7')).toBe(false);
});
