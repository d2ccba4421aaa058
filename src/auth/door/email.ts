/** An e-mail address, as the doors take it. */
export const emailPattern =
  "[a-zA-Z0-9.!#$%&’'*+/=?^_{|}~\\-]+@[a-zA-Z0-9\\-]+(?:\\.[a-zA-Z0-9\\-]+)*";

const whole = new RegExp(`^${emailPattern}$`);

export const isEmail = (text: string): boolean => whole.test(text);
