/** Nothing is on the phone, and the server can't be asked. The text is a translation key, too. */
export const notStored = (): Error => new Error('Please connect to Internet and try again.');
