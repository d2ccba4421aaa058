/*
 * Opens pages with one field, writes in them and changes who is signed in, to see whose words come
 * back. Words travel from the field through an input event into the browser's storage, and a page
 * opened later fills its field from there. Changing `UserCode` changes the session's owner without
 * closing the pages that are open.
 */
import {
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalService } from '@/ui/modal-service';
import { LateAnswer } from '../server/late-answer';
import { signIn } from '../testing';
import { enAppSession } from './app-session';
import { keepsFields, LeftWords } from './left-words';

/** A page with one field, in which somebody writes. */
function openPage() {
  // An injector of its own lets a test end the page: destroying it runs what `keepsWords` has left
  // for that moment.
  const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const text = signal('');
  const writing = runInInjectionContext(page, () => keepsFields('ticket', { text }));
  const write = (words: string) => {
    text.set(words);
    // Setting the signal stores nothing by itself; the listener on the window does, once this
    // event arrives.
    dispatchEvent(new Event('input'));
  };
  return { page, text, writing, write };
}

it('what was written waits for its writer alone, until it is sent or given up', () => {
  const { storage } = signIn({ session: { UserCode: 'maya' } });
  const first = openPage();
  first.write('It stops.');
  first.page.destroy();
  storage.set(enAppSession.UserCode, 'henrik');
  expect(openPage().text()).toBe('');
  storage.set(enAppSession.UserCode, 'maya');
  const second = openPage();
  expect(second.text()).toBe('It stops.');
  // A field that is empty or blank counts as nothing written, so the stored entry goes.
  second.write('');
  expect(openPage().text()).toBe('');

  second.write('Again.');
  second.writing.forget();
  expect(openPage().text()).toBe('');
});

it('a sign-out by hand asks, and takes along what its own learner has written, also in other tabs', async () => {
  const { storage } = signIn({ session: { UserCode: 'henrik' } });
  const words = TestBed.inject(LeftWords);
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
  openPage().write('Pumps');
  storage.set(enAppSession.UserCode, 'maya');
  // Only henrik has unsent words, so maya may go without a question.
  expect(await words.mayGo()).toBe(true);
  const page = openPage();
  page.write('Valves');
  expect([await words.mayGo(), confirm.mock.calls]).toEqual([false, [['SIGN_OUT_UNSENT']]]);

  words.forgetOwn();
  storage.set(enAppSession.UserCode, '');
  // This page still belongs to maya while nobody is signed in, like one in another tab. It hears
  // the event but may not store again what `forgetOwn` has just removed.
  page.write('Valves!');
  storage.set(enAppSession.UserCode, 'maya');
  expect(openPage().text()).toBe('');
  storage.set(enAppSession.UserCode, 'henrik');
  // `forgetOwn` took maya's entry alone.
  expect(openPage().text()).toBe('Pumps');
});

it('tells whoever had gone on that sending failed, unless they have signed out', () => {
  signIn();
  const messages: unknown[] = [];
  TestBed.inject(ModalService)
    .getMessage()
    .subscribe(({ text }) => messages.push(text));
  const { page, writing } = openPage();
  // The page is still open, so it gets false and must tell of the failure itself.
  expect(writing.sentInVain(new Error('down'))).toBe(false);
  page.destroy();
  // The page is gone, hence true, but a late answer brings no message. Only the plain error below
  // does.
  expect(writing.sentInVain(new LateAnswer())).toBe(true);
  expect(messages).toEqual([]);
  expect(writing.sentInVain(new Error('down'))).toBe(true);
  expect(messages).toEqual(['SENT_IN_VAIN']);
});
