/*
 * Runs the language service, the directive and the translate pipe together against a fake server,
 * from the choice of a language to the text, direction and tag on a page. A test calls `start`
 * before it touches the service or the variables below, since `start` fills them. `show` renders
 * the page and answers what is open; texts asked for later come only when the test calls `answer`.
 * Local storage and the address outlive a test, so both are reset around each one.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { ModalService } from '@/ui/modal-service';
import { enAppSession } from '../session/app-session';
import { EncryptedStorage } from '../session/encrypted-storage';
import { Events } from '../events';
import { MultiLingualService } from './multilingual-service';
import { provideLanguage } from './language-files';
import { MultilingualModule } from './multilingual.module';

@Component({
  imports: [MultilingualModule],
  template: `<main multilingual>{{ 'HELLO' | translate }}</main>`,
})
class Page {}

/**
 * The file names are in lower case because the service asks with lower-case codes: "nb_NO" fetches
 * nb_no. A code that is not here, such as "xx", gets a 404.
 */
const files: Record<string, object> = {
  en: { HELLO: 'Hello' },
  ar: { HELLO: 'مرحبا' },
  he: { HELLO: 'שלום' },
  ua: { HELLO: 'Вітаємо' },
  nb_no: { HELLO: 'Hei' },
};

let storage: EncryptedStorage;
let service: MultiLingualService;
/**
 * Codes published with `changeLanguage`, in order. `asked` holds the codes of the files that were
 * requested.
 */
let changes: string[];
let asked: string[];

/** The server answers what was asked for by now. */
function answer() {
  const http = TestBed.inject(HttpTestingController);
  // `match` takes the open requests off the list, so each is answered once. A request that an
  // answer here sets off may need another call.
  for (const call of http.match(() => true)) {
    const code = /i18n\/(.+)\.json$/.exec(call.request.url)![1]!;
    asked.push(code);
    if (files[code]) call.flush(files[code]);
    else call.flush('', { status: 404, statusText: 'Not Found' });
  }
}

function start() {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideLanguage()],
  });
  storage = TestBed.inject(EncryptedStorage);
  service = TestBed.inject(MultiLingualService);
  changes = [];
  asked = [];
  // Subscribed before the test chooses a language, so no event of the service's is missed.
  TestBed.inject(Events).subscribe('changeLanguage', ({ lngcode }) => changes.push(lngcode));
}

async function show() {
  const page = TestBed.createComponent(Page);
  answer();
  await page.whenStable();
  const main = (page.nativeElement as HTMLElement).querySelector('main')!;
  return { page, main };
}

// A `lngCode` left by one test would be the last visit of the next one.
beforeEach(() => localStorage.clear());
// Other tests run on this page too.
afterEach(() => history.replaceState(null, '', '/'));

it('speaks the chosen language and marks the page with it', async () => {
  start();
  const { page, main } = await show();
  expect(main.textContent).toBe('Hello');

  // The choice is stored at once as it was given, while the file's name is in lower case. The
  // event waits for the texts, so `changes` is still empty until `answer`.
  service.changeLanguage('AR');
  expect(storage.read(enAppSession.defaultLanguage)).toBe('AR');
  expect(localStorage.getItem('lngCode')).toBe('ar');
  expect(changes).toEqual([]);
  answer();
  await page.whenStable();
  expect(changes).toEqual(['ar']);
  expect(main.textContent).toBe('مرحبا');
  expect([main.dir, main.lang, document.documentElement.dir]).toEqual(['rtl', 'ar', 'rtl']);
  // The directive has written the file's code over "AR", which differs from it only in case.
  expect(storage.read(enAppSession.defaultLanguage)).toBe('ar');

  // English was loaded by `show`, so no answer is needed here.
  service.changeLanguage('en');
  await page.whenStable();
  expect([main.dir, document.documentElement.dir]).toEqual(['ltr', 'ltr']);
  // Only the class of the other direction is removed. That of the earlier language, "ar", stays
  // beside "en".
  expect([...main.classList].sort()).toEqual(['ar', 'en', 'ltr']);
});

// The code chosen, the tag expected in `lang`, and the direction. "ua" is still the name of the
// file, and only browsers are told "uk".
it.each([
  ['nb_NO', 'nb-no', 'ltr'],
  ['ua', 'uk', 'ltr'],
  ['he', 'he', 'rtl'],
])('tells browsers and screen readers of %s as %s, %s', async (code, lang, dir) => {
  start();
  const { page, main } = await show();
  service.changeLanguage(code);
  answer();
  await page.whenStable();
  expect([main.lang, main.dir]).toEqual([lang, dir]);
});

it('stays with the later of two quick choices', async () => {
  start();
  const { page, main } = await show();
  // The Arabic texts are still on their way when English, already loaded, is chosen. They arrive
  // last and must neither publish an event nor turn the page.
  service.changeLanguage('ar');
  service.changeLanguage('en');
  answer();
  await page.whenStable();
  expect(changes).toEqual(['en']);
  expect([main.dir, main.textContent]).toEqual(['ltr', 'Hello']);
  expect(storage.read(enAppSession.defaultLanguage)).toBe('en');
});

it('begins in the language of the last visit', async () => {
  // Set before `start`, so that it stands there when the app's language is set up. Only nb_no is
  // asked for: English is not loaded beside it.
  localStorage.setItem('lngCode', 'nb_no');
  start();
  const { main } = await show();
  expect(main.textContent).toBe('Hei');
  expect(asked).toEqual(['nb_no']);
});

it('keeps the stored language while the first page is still in English', async () => {
  start();
  // The stored choice and the language on the page differ here. Rendering the directive marks the
  // page as English but must not write "en" over "ar".
  storage.set(enAppSession.defaultLanguage, 'ar');
  await show();
  expect(storage.read(enAppSession.defaultLanguage)).toBe('ar');
});

it('stays in its language when the texts of another one do not come, and says so', async () => {
  start();
  const { page, main } = await show();
  service.changeLanguage('ar');
  answer();
  const told: unknown[] = [];
  TestBed.inject(ModalService)
    .getMessage()
    .subscribe(({ text }) => told.push(text));
  // "xx" is stored at once and then refused. As texts are already on the page, the service goes
  // back to "ar", which it read before storing "xx", and reports the failure.
  service.changeLanguage('xx');
  answer();
  await page.whenStable();
  expect([main.textContent, main.dir, main.lang]).toEqual(['مرحبا', 'rtl', 'ar']);
  expect([told, storage.read(enAppSession.defaultLanguage)]).toEqual([
    ['LANGUAGE_NOT_LOADED'],
    'ar',
  ]);
});

it('begins in English when the texts of its language do not come, until the next visit', async () => {
  localStorage.setItem('lngCode', 'xx');
  start();
  storage.set(enAppSession.defaultLanguage, 'xx');
  const { page, main } = await show();
  await service.initLanguage(TestBed.inject(TranslateService));
  // The first call refuses "xx". A request for English that follows from this is open only for the
  // second.
  answer();
  answer();
  await page.whenStable();
  // English stands in without being chosen: the fallback skips the step that stores a code, and
  // the directive keeps "xx" because it isn't "en".
  expect([main.textContent, main.lang, changes]).toEqual(['Hello', 'en', ['en']]);
  expect([storage.read(enAppSession.defaultLanguage), localStorage.getItem('lngCode')]).toEqual([
    'xx',
    'xx',
  ]);
});

it('chooses no language by itself: that of the organisation may still come', async () => {
  start();
  await show();
  await service.initLanguage(TestBed.inject(TranslateService));
  answer();
  expect(changes).toEqual(['en']);
  // An empty choice shows English but is stored as empty, so a later "nb_NO" still finds the place
  // free.
  expect(storage.read(enAppSession.defaultLanguage)).toBe('');
  storage.set(enAppSession.defaultLanguage, 'nb_NO');
  await service.initLanguage(TestBed.inject(TranslateService));
  answer();
  expect(changes).toEqual(['en', 'nb_no']);
});

it('speaks English in the administration and stores nothing there', async () => {
  start();
  storage.set(enAppSession.defaultLanguage, 'ar');
  // The address has to change before the choice, because the service looks at it at the moment of
  // choosing.
  history.replaceState(null, '', '/admin/home');
  service.changeLanguage('nb_NO');
  await show();
  expect(localStorage.getItem('lngCode')).toBe('en');
  expect(storage.read(enAppSession.defaultLanguage)).toBe('ar');
});
