/** No sign but the hyphen stands in a domain; letters of any script do. */
const label = '[^\\s\\0-,./:-@[-`{-\\x7f]+';

/** An e-mail address, as the doors take it. */
export const emailPattern = `[^\\s@<>(),;:"[\\]\\\\]+@${label}(?:\\.${label})*`;

const whole = new RegExp(`^${emailPattern}$`);

export const isEmail = (text: string): boolean => whole.test(text);
