import {
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalService } from '@/ui/modal-service';
import { signIn } from '../testing';
import { enAppSession } from './app-session';
import { LateAnswer } from '../server/late-answer';
import { fieldsOutlivePage, LeftWords } from './left-words';
import { wayOut } from './way-out';

it('keeps what was written when a session ends by itself and the page loads anew, for its writer alone', () => {
  const { storage } = signIn({ session: { UserCode: 'maya' } });
  const words = () => TestBed.inject(LeftWords).take('ticket');
  const text = signal('');
  TestBed.runInInjectionContext(() => fieldsOutlivePage('ticket', { text }, () => true));
  text.set('It stops.');

  expect(words()).toBeUndefined();
  wayOut();
  storage.set(enAppSession.UserCode, 'henrik');
  expect(words()).toBeUndefined();
  storage.set(enAppSession.UserCode, 'maya');
  expect(words()).toEqual({ text: 'It stops.' });
  expect(words()).toBeUndefined();
});

it('keeps what was written through a reload, and what could not be sent after its page was left', () => {
  signIn();
  const words = () => TestBed.inject(LeftWords).take('ticket');
  const messages: unknown[] = [];
  TestBed.inject(ModalService)
    .getMessage()
    .subscribe(({ text }) => messages.push(text));
  const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const text = signal('It stops.');
  const sentInVain = runInInjectionContext(page, () =>
    fieldsOutlivePage('ticket', { text }, () => true),
  );

  dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }));
  expect(words()).toBeUndefined();
  dispatchEvent(new PageTransitionEvent('pagehide'));
  expect(words()).toEqual({ text: 'It stops.' });

  expect(sentInVain(new Error('down'))).toBe(false);
  page.destroy();
  expect(words()).toBeUndefined();
  expect(sentInVain(new LateAnswer())).toBe(true);
  expect([words(), messages]).toEqual([undefined, []]);
  expect(sentInVain(new Error('down'))).toBe(true);
  expect([words(), messages]).toEqual([{ text: 'It stops.' }, ['SENT_IN_VAIN']]);
});
