import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { MultiSelectComponent } from './multi-select.component';
import { besideButton } from './popover.component';

@Component({
  imports: [MultiSelectComponent],
  template: `<app-multi-select label="Topics" [options]="topics" [(chosen)]="chosen" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Page {
  readonly topics = ['Safety', 'Finance', 'Sales'];
  readonly chosen = signal(['Finance']);
}

it('lets the learner choose several, also among those that a search leaves', async () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
  const page = TestBed.createComponent(Page);
  await page.whenStable();
  const view = page.nativeElement as HTMLElement;
  const options = () =>
    [...view.querySelectorAll('label')].map(
      (label) => label.textContent.trim() + (label.querySelector('input')!.checked ? ' ✓' : ''),
    );
  expect(options()).toEqual(['Safety', 'Finance ✓', 'Sales']);

  const search = view.querySelector<HTMLInputElement>('input[type=search]')!;
  search.value = ' SA';
  search.dispatchEvent(new Event('input'));
  await page.whenStable();
  expect(options()).toEqual(['Safety', 'Sales']);
  view.querySelector<HTMLInputElement>('label input')!.click();
  await page.whenStable();
  expect(page.componentInstance.chosen()).toEqual(['Finance', 'Safety']);

  page.componentInstance.chosen.set([]);
  await page.whenStable();
  expect(options()).toEqual(['Safety', 'Sales']);
});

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
