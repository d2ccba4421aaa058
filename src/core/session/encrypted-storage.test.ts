/*
 * Writes values through the storage and reads them back as text, booleans or nothing, then tries a
 * text that it can't decipher and the encrypting of ids. Each test starts with an empty local
 * storage.
 */
import { TestBed } from '@angular/core/testing';
import { EncryptedStorage } from './encrypted-storage';

describe('the encrypted storage', () => {
  let storage: EncryptedStorage;

  beforeEach(() => {
    localStorage.clear();
    storage = TestBed.inject(EncryptedStorage);
  });

  it.each([
    [null, ''],
    [undefined, ''],
    [true, true],
    ['true', true],
    [false, false],
    [5, '5'],
    ['Søren', 'Søren'],
  ])('keeps %s and gives %s back', async (value, back) => {
    storage.set('key', value);
    expect(await storage.get('key')).toBe(back);
  });

  it('takes a missing and an unreadable value for nothing, and keeps the unreadable text', async () => {
    localStorage.setItem('key', 'written by somebody else');
    expect(await storage.get('key')).toBeNull();
    expect(await storage.get('none')).toBeNull();
    expect(localStorage.getItem('key')).toBe('written by somebody else');
    // `get` turns the failure into null, but `decrypt` leaves it to its caller.
    expect(() => storage.decrypt('written by somebody else')).toThrow();
  });

  it('makes ids for routes that no rule takes for the consumer portal', () => {
    // Within the 1000 characters up to which `encrypt` tries again. A single result without "b2c"
    // would prove little, hence the 500 turns.
    const text = 'x'.repeat(900);
    for (let i = 0; i < 500; i++) expect(storage.encrypt(text)).not.toContain('b2c');
    expect(storage.decrypt(storage.encrypt(text))).toBe(text);
  });
});
