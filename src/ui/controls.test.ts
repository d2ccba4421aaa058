/*
 * Renders small host components around the multi-select, field, tabs and markup components and
 * checks the DOM that comes out; the placement of a popover is checked as a plain function,
 * without rendering. The hosts keep their state in signals, so a test changes a signal or acts on
 * an element, awaits `settle()` and then reads the view again.
 */
import { Component, signal, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, FormField, required } from '@angular/forms/signals';
import { provideTranslateService } from '@ngx-translate/core';
import { ControlDirective, FieldComponent } from './field.component';
import { MarkupComponent } from './markup/markup.component';
import { MultiSelectComponent } from './multi-select.component';
import { besideButton } from './popover.component';
import { TabDirective, TabsComponent } from './tabs.component';

/**
 * Builds the host and waits for its first rendering. No translations are loaded, so a text comes
 * out as the key that went in, and the tests can compare with plain English labels.
 */
async function open<T>(page: Type<T>) {
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
  const fixture = TestBed.createComponent(page);
  await fixture.whenStable();
  return {
    page: fixture.componentInstance,
    view: fixture.nativeElement as HTMLElement,
    settle: () => fixture.whenStable(),
  };
}

@Component({
  imports: [MultiSelectComponent],
  template: `<app-multi-select label="Topics" [options]="topics" [(chosen)]="chosen" />`,
})
class Page {
  readonly topics = ['Safety', 'Finance', 'Sales'];
  readonly chosen = signal(['Finance']);
}

it('lets the learner choose several, also among those that a search leaves', async () => {
  const { page, view, settle } = await open(Page);
  const options = () =>
    [...view.querySelectorAll('label')].map(
      (label) => label.textContent.trim() + (label.querySelector('input')!.checked ? ' ✓' : ''),
    );
  // The tick is added by the helper above from the checkbox state, so one comparison covers both
  // which options are listed and which are chosen.
  expect(options()).toEqual(['Safety', 'Finance ✓', 'Sales']);

  const search = view.querySelector<HTMLInputElement>('input[type=search]')!;
  search.value = ' SA';
  // Setting `value` from a script fires no event, so the search has to be announced by hand. The
  // space and the capitals in ' SA' must not matter to the result.
  search.dispatchEvent(new Event('input'));
  await settle();
  expect(options()).toEqual(['Safety', 'Sales']);
  view.querySelector<HTMLInputElement>('label input')!.click();
  await settle();
  // Finance is hidden by the search but stays chosen. Safety is appended behind it, although it
  // comes first in `topics`.
  expect(page.chosen()).toEqual(['Finance', 'Safety']);

  // A change from outside must clear the tick and leave the search in force: Finance stays hidden.
  page.chosen.set([]);
  await settle();
  expect(options()).toEqual(['Safety', 'Sales']);
});

// The button is measured within the window, the panel within the scrolled page. Below: 54 + 100
// gives a top of 154px. Above: 800 - 700 - 100 gives a bottom of 0px.
it.each([
  ['below a button at the top', { top: 10, bottom: 54, left: 5 }, { top: '154px', bottom: 'auto' }],
  [
    'above a button at the bottom',
    { top: 700, bottom: 744, left: 5 },
    { top: 'auto', bottom: '0px' },
  ],
])('opens a panel %s, also on a page that was scrolled', (_, button, place) =>
  expect(
    besideButton(button, { innerWidth: 390, innerHeight: 800, scrollX: 0, scrollY: 100 }),
  ).toMatchObject(place),
);

@Component({
  imports: [ControlDirective, FieldComponent, FormField],
  template: `<app-field label="City" hint="Where you work" [of]="form.city">
    <input appControl [formField]="form.city" />
  </app-field>`,
})
class Form {
  readonly form = form(signal({ city: '' }), (path) => required(path.city, { message: 'Missing' }));
}

it('ties a control to its label, its hint and what is wrong, once the learner has left it', async () => {
  const { page, view, settle } = await open(Form);
  const input = view.querySelector('input')!;
  const description = () =>
    input
      .getAttribute('aria-describedby')!
      .split(' ')
      .map((id) => view.querySelector(`#${id}`)?.textContent);
  expect(input.labels![0]!.textContent.trim()).toBe('City');
  expect(input.getAttribute('aria-invalid')).toBe('false');
  // The empty city already breaks the required rule, but the field reports errors only once it is
  // touched, so just the hint is referred to.
  expect(description()).toEqual(['Where you work']);

  page.form.city().markAsTouched();
  await settle();
  expect(input.getAttribute('aria-invalid')).toBe('true');
  expect(description()).toEqual(['Where you work', 'Missing']);
});

@Component({
  imports: [TabDirective, TabsComponent],
  template: `<app-tabs label="Results" [(selected)]="tab">
    @if (hasOpen()) {
      <ng-template appTab="open" heading="Open">first</ng-template>
    }
    <ng-template appTab="done" heading="Done"><input /></ng-template>
  </app-tabs>`,
})
class Tabbed {
  /**
   * Matches neither tab, so the first one has to be shown in its place.
   */
  readonly tab = signal('');
  readonly hasOpen = signal(true);
}

it('shows one tab at a time, keeps what was typed in it, and never stands without one', async () => {
  const { page, view, settle } = await open(Tabbed);
  const shown = () => view.querySelector('[role=tabpanel]:not([inert])')!;
  expect(shown().textContent).toBe('first');
  // The content of a tab is not created before the tab is first chosen.
  expect(view.querySelector('input')).toBeNull();

  page.tab.set('done');
  await settle();
  const typed = shown().querySelector('input')!;
  page.tab.set('open');
  await settle();
  expect(shown().textContent).toBe('first');
  page.hasOpen.set(false);
  await settle();
  // `tab` still says 'open', which has gone, so the remaining tab steps in. `toBe` compares
  // identity: the same input element is back, and with it whatever was typed.
  expect(shown().querySelector('input')).toBe(typed);
});

@Component({
  imports: [MarkupComponent],
  template: `<app-markup [text]="text()" />`,
})
class Authored {
  readonly text = signal<string | null>('<b>first</b>');
}

it('shows the latest markup, also when it changes before the cleaner has come', async () => {
  const { page, view, settle } = await open(Authored);
  page.text.set('<i onclick="x()">second</i>');
  // Retried until it holds, as the markup may arrive after the fixture has settled. The expected
  // text also shows that the onclick attribute is dropped.
  await vi.waitFor(() => expect(view.innerHTML).toContain('<i>second</i>'));
  page.text.set(null);
  await settle();
  expect(view.textContent).toBe('');
});
