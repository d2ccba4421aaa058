import { provideHttpClient } from '@angular/common/http';
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { UnwrapTagDirective } from './page-directives';
import { HighlightPipe } from './pipes';
import { SharedDirectivesModule } from './shared-directives.module';

@Component({
  imports: [SharedDirectivesModule, ReactiveFormsModule, UnwrapTagDirective],
  template: `
    <a id="nowhere" href="#">x</a>
    <a id="somewhere" [href]="address()">y</a>
    <input id="price" Numbers [formControl]="price" />
    <input id="name" splCharRestrict AllowNumber="false" />
    <p>{{ 2024 | translateNum }} {{ 'v2' | translateNum }}</p>
    <q [innerHTML]="'Safety (Basics)' | highlight: search()"></q>
    <ol>
      @for (row of rows | filter: ['Status', 'open '] | sort: 'rank'; track row.rank) {
        <li>{{ row.rank }}</li>
      }
    </ol>
    <section>
      <div><i appunwraptag></i></div>
    </section>
  `,
})
class Page {
  readonly address = signal('/courses');
  readonly search = signal('safety');
  readonly price = new FormControl('');
  readonly rows = [
    { Status: ' open', rank: 3 },
    { Status: 'closed', rank: 2 },
    { Status: 'open', rank: 1 },
    { rank: 0 },
  ];
}

const digits = (zero: number) =>
  Object.fromEntries(
    ['ZERO', 'ONE', 'TWO', 'THREE', 'FOUR', 'FIVE', 'SIX', 'SEVEN', 'EIGHT', 'NINE'].map(
      (key, index) => [key, String.fromCodePoint(zero + index)],
    ),
  );

async function open() {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideTranslateService({ lang: 'en' })],
  });
  TestBed.inject(TranslateService).setTranslation('en', digits(0x30));
  TestBed.inject(TranslateService).setTranslation('hi', digits(0x966));
  const page = TestBed.createComponent(Page);
  await page.whenStable();
  const find = <T extends HTMLElement>(selector: string) =>
    (page.nativeElement as HTMLElement).querySelector<T>(selector)!;
  return { page, find };
}

const goes = (target: HTMLElement, event: Event) => target.dispatchEvent(event);

it('keeps the learner on the page when a link leads nowhere', async () => {
  const { find } = await open();
  const click = () => new MouseEvent('click', { cancelable: true, bubbles: true });
  expect(goes(find('#nowhere'), click())).toBe(false);
  find('#somewhere').addEventListener('click', (event) => {
    expect(event.defaultPrevented).toBe(false);
    event.preventDefault();
  });
  goes(find('#somewhere'), click());
  expect(find('#somewhere').getAttribute('href')).toBe('/courses');
});

it('filters what is typed and pasted, and tells the form what became of it', async () => {
  const { page, find } = await open();
  const key = (name: string) => new KeyboardEvent('keydown', { key: name, cancelable: true });
  expect(goes(find('#price'), key('7'))).toBe(true);
  expect(goes(find('#price'), key('x'))).toBe(false);
  expect(goes(find('#name'), key('7'))).toBe(false);

  const paste = Object.assign(new Event('paste', { cancelable: true }), {
    clipboardData: { getData: () => '.5' },
  });
  goes(find('#price'), paste);
  expect(page.componentInstance.price.value).toBe('0.5');
});

it('shows numbers in the digits of the language, also after the learner changed it', async () => {
  const { page, find } = await open();
  expect(find('p').textContent).toBe('2024 v2');
  TestBed.inject(TranslateService).use('hi');
  await page.whenStable();
  expect(find('p').textContent).toBe('२०२४ v2');
});

it('marks, filters, sorts and unwraps', async () => {
  const { page, find } = await open();
  expect(find('q').innerHTML).toBe('<mark class="highlight_color_global">Safety</mark> (Basics)');
  page.componentInstance.search.set('(b');
  await page.whenStable();
  expect(find('mark').textContent).toBe('(B');
  expect(find('ol').textContent.trim().replace(/\s+/g, ' ')).toBe('13');
  expect(find('section').innerHTML).toBe('<i></i>');
});

it.each([
  ['<b title="bold">bold</b>', 'b', '<b title="bold">[b]old</b>'],
  ['R&amp;D &lt; R&D', 'r&d', '[R&amp;D] &lt; [R&amp;D]'],
  ['fish &amp; chips', 'amp', 'fish &amp; chips'],
  ['C++ (new)', '+', 'C[+][+] (new)'],
  ['none', '', 'none'],
])('marks in %s what reads "%s"', (text, search, shown) => {
  const marked = new HighlightPipe().transform(text, search)!;
  expect(
    marked.replaceAll('<mark class="highlight_color_global">', '[').replaceAll('</mark>', ']'),
  ).toBe(shown);
});
