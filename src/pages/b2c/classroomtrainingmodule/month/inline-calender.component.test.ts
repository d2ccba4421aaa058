/*
 * Renders the month with prepared session data and answers, then checks its requests, its dots and
 * the button that leads to all classes.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { InlineCalenderComponent } from './inline-calender.component';

/**
 * The `answers` object is handed back so that a test can change what a later request gets.
 */
async function open(userModule: string, answers: Record<string, unknown> = {}) {
  const { asked } = signIn({ session: { userModule }, answers });
  const fixture = TestBed.createComponent(InlineCalenderComponent);
  const page = fixture.nativeElement as HTMLElement;
  const settle = async () => {
    // The component loads in promise callbacks; the timer lets those run before the page is
    // awaited.
    await new Promise((resolve) => setTimeout(resolve));
    await fixture.whenStable();
  };
  await settle();
  const press = async (name: string) => {
    page.querySelector<HTMLElement>(`[aria-label=${name}]`)!.click();
    await settle();
  };
  return { answers, asked, page, press };
}

it('asks for each month that shows, and says so when its dots did not come', async () => {
  const Training = [{ TrainingName: 'First aid', TrainingStatus: 'Accepted' }];
  // The day is read before the first "/", so this class gets its dot on the 7th of whichever month
  // the test runs in.
  const { answers, asked, page, press } = await open('', {
    HomeCalendar: [{ DateOfTraining: '07/01/2027', Training }],
  });
  const dots = () => page.querySelectorAll('.dots .calander_status_indicator_green').length;
  expect(dots()).toBe(1);
  answers['HomeCalendar'] = new Error('down');
  await press('MONTH_NEXT');
  expect(dots()).toBe(0);
  expect(page.querySelector('[role=alert]')!.textContent).toContain('NOT_LOADED');
  const today = new Date();
  const [month, year] = [today.getMonth() + 1, today.getFullYear()];
  // The last day is left out of the comparison because it depends on the current month.
  expect(decodeURIComponent(asked('HomeCalendar')[0]!.path)).toContain(
    `&FromDate=${month}/1/${year}&ToDate=${month}/`,
  );
});

// No stored modules and an empty list both keep the button; only a list that lacks classes removes
// it. The mixed case of the third row shows that case doesn't matter.
it.each([
  ['', true],
  ['[]', true],
  ['[{"Name":"ELEARN"},{"Name":"ClassroomTraining"}]', true],
  ['[{"Name":"ELEARN"}]', false],
])('leads to all classes for a learner with the modules %s: %s', async (modules, leads) => {
  const { page } = await open(modules);
  expect(!!page.querySelector('[aria-label=CLASSES_ALL]')).toBe(leads);
});
