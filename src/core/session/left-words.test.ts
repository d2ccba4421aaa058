import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { signIn } from '../testing';
import { enAppSession } from './app-session';
import { keepPage } from './left-page';
import { fieldsOutliveSession, LeftWords } from './left-words';
import { forgetLeftPage } from './session-end';

it('keeps what was written when a session ends by itself and the page loads anew, for its writer alone', () => {
  const { storage } = signIn({ session: { UserCode: 'maya' } });
  const words = () => TestBed.inject(LeftWords).take('ticket');
  const text = signal('');
  TestBed.runInInjectionContext(() => fieldsOutliveSession('ticket', { text }, () => true));
  text.set('It stops.');

  dispatchEvent(new Event('pagehide'));
  expect(words()).toBeUndefined();
  keepPage();
  dispatchEvent(new Event('pagehide'));
  forgetLeftPage();
  storage.set(enAppSession.UserCode, 'henrik');
  expect(words()).toBeUndefined();
  storage.set(enAppSession.UserCode, 'maya');
  expect(words()).toEqual({ text: 'It stops.' });
  expect(words()).toBeUndefined();
});
