/*
 * Draws the real calendar component and reads from its elements on which weekday a week begins and
 * at which hour a day does. Both tests go through one helper, which prepares the browser, the
 * language and the inputs.
 */
import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { TrainingEvent } from '../training-records';
import type { CalendarView } from './calendar-state';
import { TrainingViewsComponent } from './training-views.component';

async function show(view: CalendarView, events: TrainingEvent[], language = 'en-US') {
  // The component makes its observer while it is constructed, so this must stand before
  // createComponent.
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: LOCALE_ID, useValue: language }],
  });
  const fixture = TestBed.createComponent(TrainingViewsComponent);
  fixture.componentRef.setInput('view', view);
  fixture.componentRef.setInput('events', events);
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

it.each([
  ['en-US', 'Sun'],
  ['nb_no', 'søn.'],
  ['pt-br', 'dom.'],
  ['ar', 'الأحد'],
])('weeks in "%s" begin with %s, as on the home page', async (language, day) => {
  const page = await show('month', [], language);
  expect(page.querySelector('.fc-col-header-cell')!.textContent).toBe(day);
});

// One start or end before 06:00 or from 22:00 on opens the whole night: 22:00 and 04:30 give
// 00:00, while 09:00 to 17:00 leaves 06:00.
it.each([
  ['09:00', '17:00', '06:00:00'],
  ['22:00', '23:30', '00:00:00'],
  ['04:30', '07:00', '00:00:00'],
])('a day with a class from %s to %s begins at %s', async (from, to, first) => {
  const at = (time: string) => `2027-03-10T${time}:00`;
  const page = await show('day', [{ title: 'First aid', start: at(from), end: at(to) }]);
  expect(page.querySelector<HTMLElement>('[data-time]')!.dataset['time']).toBe(first);
});
