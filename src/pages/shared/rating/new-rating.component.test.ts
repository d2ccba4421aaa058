/*
 * Drives the rating component through its page with a faked rating service, and checks what it
 * sends, shows and logs. `show` builds it with five stars unless a test passes other inputs, and
 * hands back the element and a `press` that waits until the page is stable. `press` uses
 * `click()`, which fires no pointerdown, so a choice counts as made by keyboard and goes out only
 * with the button.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { AppSessionObject, GlobalErrorHandler } from '@/appservices';
import { RatingService } from '@/core/learning/feedback/rating-service';
import { fiveStars } from '@/core/learning/feedback/ratings';
import { NewRatingComponent } from './new-rating.component';

const server = { getAvgRating: vi.fn(), lpRating: vi.fn() };

async function show(inputs: Record<string, unknown> = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: RatingService, useValue: server },
      { provide: AppSessionObject, useValue: { domainId: '3', userId: '9' } },
      {
        provide: GlobalErrorHandler,
        useValue: { logError: vi.fn(), watched: (answer: Promise<unknown>) => answer },
      },
    ],
  });
  const fixture = TestBed.createComponent(NewRatingComponent);
  const all = { moduleType: 'LearningPath', objectId: 7, options: fiveStars, ...inputs };
  for (const [name, value] of Object.entries(all)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const press = async (selector: string) => {
    page.querySelector<HTMLElement>(selector)!.click();
    await fixture.whenStable();
  };
  return { page, press };
}

beforeEach(() => {
  // The reset also drops answers queued with `mockReturnValueOnce`, so none is left over for the
  // next test. By default nobody has rated.
  server.getAvgRating.mockReset().mockReturnValue(of([{ AvgRating: 0, RatingOption: [] }]));
  server.lpRating.mockReset();
});

it('says that nobody has rated it only when the server has said so', async () => {
  const { page } = await show();
  await vi.waitFor(() => expect(page.textContent).toContain('NOBODY_RATED'));
  // `show` configures the test module again, which Angular refuses once a component was made from
  // it.
  TestBed.resetTestingModule();
  server.getAvgRating.mockReturnValueOnce(throwError(() => new Error('offline')));
  const { page: offline } = await show();
  // Lets the rejected answer arrive first. Checked at once, the text might be absent just because
  // the answer is still awaited.
  await new Promise((resolve) => setTimeout(resolve));
  expect(offline.textContent).not.toContain('NOBODY_RATED');
});

it('sends what was chosen by keyboard only when the learner says so, and keeps it when that fails', async () => {
  // Queued answers are used up in order: the first send fails, the second gets the rows.
  server.lpRating.mockReturnValueOnce(throwError(() => new Error('offline')));
  const rows = [{ Response: 'Success', AVGRating: 4, Rating: 4, Counts: 1 }];
  server.lpRating.mockReturnValueOnce(of(rows));
  const { page, press } = await show();
  await press('label:nth-child(4) input');
  expect(server.lpRating).not.toHaveBeenCalled();
  await press('.btn');
  expect(page.querySelector('[role=alert]')!.textContent).toContain('RATING_NOT_SENT');
  await press('.btn');
  // The option's id is a text in the page and reaches the server as the number 4, with the
  // session's domain and the object's id.
  expect(server.lpRating).toHaveBeenLastCalledWith('3', 7, 4, 'LearningPath');
  expect(page.querySelectorAll('.own .lit')).toHaveLength(4);
  // The only rating makes up all of them, 1 of 1, so its bar is full.
  expect(page.querySelector('.bar i')!.getAttribute('style')).toContain('100%');
});

it.each([
  [false, 'Rating,GetRarting,giveRating'],
  [true, 'feedbackList,feedbacklist,postRating'],
])(
  'a rating that fails stands in the error log by its place (in a list: %s)',
  async (brief, where) => {
    server.lpRating.mockReturnValueOnce(throwError(() => new Error('offline')));
    const { press } = await show({ brief, allRatings: [] });
    await press('label:nth-child(4) input');
    await press('.btn');
    const log = vi.mocked(TestBed.inject(GlobalErrorHandler).logError);
    // The first argument is the error itself; module, page and method follow and are joined with
    // commas.
    expect(log.mock.lastCall!.slice(1).join()).toBe(where);
  },
);

it('shows no rating as the own one that the server has not taken, since an earlier one stays', async () => {
  // The learner presses 2, but the server answers with the earlier 4. `postRating` then stores the
  // value 0, so `own` stays 0 and `whyNot` gives `RATED_BEFORE`.
  const rows = [{ Response: 'Document already rated.', AVGRating: 4, Rating: 4, Counts: 1 }];
  server.lpRating.mockReturnValueOnce(of(rows));
  const { page, press } = await show();
  await press('label:nth-child(2) input');
  await press('.btn');
  expect(page.querySelector('.own')).toBeNull();
  expect(page.querySelector('app-give-rating')).toBeNull();
  expect(page.textContent).toContain('RATED_BEFORE');
});

// Thumbs and smileys light up the chosen icon alone, hearts each one up to it. It goes by value
// and not by place: a heart rating of 4 among 2, 4 and 6 lights the first two. Values may be
// numbers or texts, so 5 matches `'5'`.
it.each([
  ['Thumbs', 2, [1, 2], [false, true]],
  ['Smiley', 1, [1, 2], [true, false]],
  ['Heart', 2, [1, 2], [true, true]],
  ['Smiley', 5, [1, '5'], [false, true]],
  ['Heart', 4, ['2', '4', '6'], [true, true, false]],
])(
  'lights up the own rating of the shape %s: %s of %s',
  async (RatingShape, myRating, values, lit) => {
    const options = values.map((value) => ({ OptionID: value, OptionValue: value, RatingShape }));
    const { page } = await show({ options, myRating, allRatings: [] });
    const icons = [...page.querySelectorAll('.own app-rating-icon')];
    expect(icons.map((icon) => icon.classList.contains('lit'))).toEqual(lit);
    // An empty `allRatings` still counts as known, since only null makes the component ask the
    // server.
    expect(server.getAvgRating).not.toHaveBeenCalled();
  },
);
