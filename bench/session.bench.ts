// Session values and whole files in the stored form, and the organisation's switches.
import '@angular/compiler';
import { Injector } from '@angular/core';
import CryptoJS from 'crypto-js';
import { AppSessionObject, type DomainSwitch, enAppSession } from '@/core/session/app-session';
import { EncryptedStorage } from '@/core/session/encrypted-storage';
import { environment } from '@/environments/environment';
import { decrypt, encrypt } from '@/wire/stored-value';
import { compare, heading } from './compare';

const { AES, enc } = CryptoJS;
const passphrase = environment.storagePassphrase;

/**
 * AES.encrypt already gives Base64 text, and that text is put into Base64 once more.
 */
const encryptThere = (text: string) =>
  enc.Base64.stringify(enc.Utf8.parse(AES.encrypt(text, passphrase).toString()));
/**
 * Undoes the two layers from the outside in: first the outer Base64, then the cipher.
 */
const decryptThere = (stored: string) =>
  AES.decrypt(enc.Base64.parse(stored).toString(enc.Utf8), passphrase).toString(enc.Utf8);

heading('The stored form', 'crypto-js');
// The piece has 18 characters but 19 bytes in UTF-8, as "ø" takes two. repeat drops the fraction
// and makes 52,631 pieces, 999,989 bytes.
for (const [what, text] of [
  ['a session value', 'ann.learner@example.org'],
  ['a 1 MB file', '{"course":"Søren"}'.repeat(1e6 / 19)],
] as const) {
  const stored = encryptThere(text);
  // Each side reads what the other wrote. The enciphered texts themselves can't be compared: a
  // passphrase gets a random salt, so they differ each time.
  if (decrypt(stored) !== text || decryptThere(encrypt(text)) !== text) {
    throw new Error('The two do not read each other.');
  }
  compare(
    `encipher ${what}`,
    () => encrypt(text),
    () => encryptThere(text),
  );
  compare(
    `decipher ${what}`,
    () => decrypt(stored),
    () => decryptThere(stored),
  );
}

const values = new Map<string, string>();
// Node gets a localStorage made of a Map before the storage is used. As in a browser, a key that
// was never set gives null, while an empty text stays empty.
Object.defineProperty(globalThis, 'localStorage', {
  value: {
    getItem: (key: string) => values.get(key) ?? null,
    setItem: (key: string, value: string) => void values.set(key, value),
  },
});
const injector = Injector.create({ providers: [AppSessionObject, EncryptedStorage] });
const session = injector.get(AppSessionObject);
const storage = injector.get(EncryptedStorage);

const switches = Array.from({ length: 189 }, (_, at) => ({
  SwitchKey: `rbtSwitchNumber${at}`,
  SwitchName: `What the organisation chose for number ${at}`,
  SwitchValue: at % 2 ? 'Yes' : 'No',
}));
// Two groups, of 90 and 99 switches, so a reader has to look through more than one.
storage.set(enAppSession.DomainObject, JSON.stringify([switches.slice(0, 90), switches.slice(90)]));

/**
 * Upper and lower case don't matter, and the last group with a match wins. Without a match the
 * result is undefined.
 */
const parseEachTime = (key: string) =>
  (JSON.parse(storage.read(enAppSession.DomainObject)!) as DomainSwitch[][])
    .map((group) => group.filter((found) => found.SwitchKey.toLowerCase() === key.toLowerCase()))
    .findLast((found) => found.length > 0);

/**
 * The printed time is that of 1,000 reads, not of one. They go round the 189 switches five times
 * and then reach the first 55 once more.
 */
const thousandTimes = (read: (key: string) => unknown) => () => {
  for (let at = 0; at < 1000; at++) read(switches[at % 189]!.SwitchKey);
};

heading('1,000 reads of a switch among 189', 'parsed anew');
compare(
  'getDomainSetting',
  thousandTimes((key) => session.getDomainSetting(key)),
  thousandTimes(parseEachTime),
);
