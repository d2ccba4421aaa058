/*
 * Follows feedback and ratings from the form to the server, also through a reload, an ended
 * session, a failed request and a lost answer. The shared beginning installs a clock, switches
 * feedback on and signs in maya, in that order. The tests about forms then compare what was
 * pressed with `feedbackAnswers`, the server's own record, because thanks on the page don't tell
 * what was stored, or how often. Where a session or a request has to run out, the clock is moved
 * instead of waiting.
 */
import { violations } from './accessibility';
import { expect, returnAfter, test } from './fixture';

interface Submission {
  body: { feedBackID: number; moduleID: number; moduleType: string; feedbackForID?: number };
}

test.use({ organisation: { demo: true } });
test.beforeEach(async ({ page, domain, signIn }) => {
  // Comes before the first page, so that the app's timers run on this clock and can be moved
  // later.
  await page.clock.install();
  const switches = { chkFeedBack: ['ELEARN', 'LEARNINGPATH'], txtSessionTimeout: '20' };
  // Clients keep the switches that they have loaded, so this must come before the sign-in. The 20
  // minutes are what `returnAfter(21, …)` goes beyond.
  await domain.change({ switches });
  await signIn('maya');
});

test('a learner says what they think of a course, and is asked no more', async ({
  page,
  domain,
}) => {
  for (const name of ['Working safely', 'Fire and evacuation', 'Using an extinguisher']) {
    await page.getByRole('link', { name, exact: true }).click();
  }
  await page.getByRole('button', { name: 'Give feedback' }).click();
  const pace = page.getByRole('group', { name: 'How was the pace?' });
  await page
    .getByRole('group', { name: /prepare you/ })
    .getByTitle('Very well')
    .click();
  await page
    .getByRole('group', { name: /working through it/ })
    .getByTitle('Easy')
    .click();
  // The question about the pace is left open on purpose: the form has to refuse and lead the
  // learner to it.
  await page.getByRole('button', { name: 'Send feedback' }).click();
  await expect(pace).toBeFocused();
  // One message, although the text field is empty too: words are not required.
  await expect(page.getByText('Please answer this question.')).toHaveCount(1);
  expect(await violations(page, 'main')).toEqual([]);

  await pace.getByText('Just right').click();
  // The text holds `#` and `|`, the very signs that separate the answers when they are sent.
  await page.getByRole('textbox').fill('More #videos | fewer slides');
  await page.getByRole('button', { name: 'Send feedback' }).click();
  await expect(page.getByRole('heading', { name: 'Thank you!' })).toBeVisible();
  await page.getByRole('main').getByRole('button', { name: 'Back to your courses' }).last().click();
  await expect(page.getByRole('link', { name: 'Working safely' })).toBeVisible();
  const sent = await domain.data<Submission[]>('feedbackAnswers');
  // An answer is sent as question, `#`, value, `#|`, so `1001#5#|` is a 5 for question 1001. The
  // text goes in a field of its own, with its signs unchanged. A list of one also demands that
  // nothing was sent when the form refused.
  expect(sent.map(({ body }) => body)).toMatchObject([
    {
      feedBackID: 801,
      moduleID: 102,
      moduleType: 'ELEARN',
      ratingValue: '1001#5#|1002#2#|1004#3#|',
      answerText: '1003#More #videos | fewer slides#|',
    },
  ]);

  // Another course has the same form, and is still to be answered.
  await page.goto('/b2b/feedback/feedbacklist');
  // Waits for the list first: on a page that is still empty, the check for the hidden course would
  // pass at once.
  await expect(page.getByText('A desk that suits you').first()).toBeVisible();
  await expect(page.getByText('Using an extinguisher')).toBeHidden();
});

test('a form knows what it is about also after a reload and a time-out', async ({
  page,
  domain,
}) => {
  await page.goto('/b2b/learningpath');
  await page.getByRole('link', { name: 'Welcome to Acme', exact: true }).click();
  await page.getByRole('button', { name: 'Give feedback' }).first().click();
  await expect(page.getByRole('group', { name: 'How was the pace?' })).toBeVisible();
  await page.reload();
  // Given before the session ends and not repeated afterwards. That the form can be sent at the
  // end shows that this answer was kept.
  await page.getByTitle('Very well').click();
  await returnAfter(21, page, domain, 'maya');
  await page.getByTitle('Easy').click();
  await page.getByText('Just right').click();
  await page.getByRole('button', { name: 'Send feedback' }).click();
  await page.getByRole('button', { name: 'Back to the learning path' }).last().click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Welcome to Acme');
  const [sent] = await domain.data<Submission[]>('feedbackAnswers');
  expect(sent!.body).toMatchObject({ moduleID: 7, moduleType: 'LEARNINGPATH' });
});

test('each trainer of a class is judged once, also when the connection fails halfway', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/503/);
  await page.goto('/b2b/feedback');
  await page.getByText('Welcome day').click();
  await expect(page.getByRole('heading', { name: 'Your trainer' })).toHaveText([
    /Priya Raman/,
    /Grace Mwangi/,
  ]);
  expect(await violations(page, 'main')).toEqual([]);
  // `all` takes what is there at that moment without waiting, so it relies on the headings having
  // been found above.
  for (const star of await page.getByTitle('Very well').all()) await star.click();
  await page.getByTitle('It was fine').click();
  await page.getByTitle('Yes').click();
  // The form goes out in four requests. Two fail and two arrive, which is why "Sent" shows twice
  // below.
  await domain.answer('POST v1/FeedBack/Form', { status: 503, times: 2 });
  const send = page.getByRole('button', { name: 'Send feedback' });
  await send.click();
  await expect(page.getByRole('alert').filter({ hasText: "couldn't be sent" })).toBeVisible();
  await expect(page.getByText('Sent', { exact: true })).toHaveCount(2);
  // May send just the two parts that are missing: one sent twice would make the list below longer
  // than four.
  await send.click();
  await expect(page.getByRole('heading', { name: 'Thank you!' })).toBeVisible();
  const sent = await domain.data<Submission[]>('feedbackAnswers');
  const parts = sent.map(({ body }) => body.feedbackForID);
  // The parts may arrive in any order, so they are sorted first. The comparison by number is
  // needed, as sorting as text would put 71 after 517.
  expect(parts.toSorted((one, other) => one! - other!)).toEqual([0, 71, 503, 517]);
  await page.reload();
  await expect(page.getByText('A desk that suits you').first()).toBeVisible();
  await expect(page.getByText('Welcome day')).toBeHidden();
});

test('a silent server keeps nobody from sending again, and answers count once', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/Timeout/);
  await page.goto('/b2b/feedback/feedbacklist');
  await page.getByText('A desk that suits you').first().click();
  await page.getByTitle('Very well').click();
  await page.getByTitle('Easy').click();
  await page.getByText('Just right').click();
  await page.getByRole('textbox').fill('Chairs, too');
  const owed = page.getByRole('tab', { name: 'Feedback' });
  await expect(owed).toHaveText(/3/);
  // The server stores the feedback, but its answer never reaches the page, once.
  await domain.answer('POST v1/FeedBack/Form', { lost: 'answer', times: 1 });
  const send = page.getByRole('button', { name: 'Send feedback' });
  await send.click();
  // The feedback must have arrived before the clock jumps, or the request could run out before the
  // server has stored anything.
  await expect.poll(() => domain.data('feedbackAnswers')).toHaveLength(1);
  // Takes the page past its time limit for the request without the wait.
  await page.clock.fastForward(30_000);
  await expect(page.getByRole('alert').filter({ hasText: "couldn't be sent" })).toBeVisible();
  await expect(page.getByRole('textbox')).toHaveValue('Chairs, too');
  await send.click();
  await expect(page.getByRole('heading', { name: 'Thank you!' })).toBeVisible();
  await expect(owed).toHaveText(/2/);
  // The second attempt brought the same feedback again, and the server still holds one.
  expect(await domain.data('feedbackAnswers')).toHaveLength(1);
});

test('a rating shows at once and for good', async ({ page }) => {
  for (const name of ['Working safely', 'Fire and evacuation', 'Evacuating a building']) {
    await page.getByRole('link', { name, exact: true }).click();
  }
  const ratings = page.locator('app-new-rating-component');
  // This part isn't completed yet, so it can't be rated. The journey goes back for one that can.
  await expect(ratings).toContainText("when you've completed it");
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await page.getByRole('link', { name: 'Using an extinguisher', exact: true }).click();
  await expect(ratings).toContainText('47 ratings');
  expect(await violations(page, 'main')).toEqual([]);
  await ratings.getByTitle('4 of 5').click();
  await expect(ratings).toContainText(/Your rating\s*4 of 5/);
  // The learner's own rating is counted at once: 47 and 1.
  await expect(ratings).toContainText('48 ratings');
  await page.reload();
  await expect(ratings).toContainText(/Your rating\s*4 of 5/);
  // After the reload the rating stands as text with nothing left to choose, so it can't be given
  // twice. The check above has made sure that the ratings are loaded.
  await expect(ratings.getByRole('radio')).toHaveCount(0);
});
