/*
 * Takes tests as a learner does, from the start page to the comparison with the right answers.
 * Each test signs in first, and open() then leads to the first question. From there the tests
 * answer by mouse, by keyboard or in own words and hand in, and what counts is read from the page
 * or from the request in the journal. The last group brings its own assessment, because it needs
 * answers that consist of pictures and sounds.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';
import { handIn } from './hand-in';
import { enciphered } from './launch';

/**
 * Both numbers are turned into text and enciphered one by one, since each is its own part of the
 * path. The test begins only after two presses, the launch and then "Begin".
 */
async function open(page: Page, topic: number, assessment: number) {
  await page.goto(
    `/b2b/assess/assesslist/${enciphered(String(topic))}/assessdetails/${enciphered(String(assessment))}`,
  );
  await page.locator('#LAUNCHASSESS').click();
  await page.getByRole('button', { name: 'Begin' }).click();
}

/**
 * Describes only the parts of the request that are read below.
 */
interface SentAttempt {
  answers: { selectedOptionID: string; option: { otherValue: unknown }[] }[];
}

test.use({ organisation: { demo: true } });
test.beforeEach(({ signIn }) => signIn('maya'));

test('things are put together by dragging and by keyboard, and a sound is heard to its end', async ({
  page,
}) => {
  await open(page, 12, 204);
  const place = (name: string) => page.getByRole('listitem').filter({ hasText: name });
  const next = page.getByRole('button', { name: 'Next' });

  // Moving in several steps makes the browser report the way and not just its end.
  await page
    .getByRole('button', { name: 'Rest and ice' })
    .dragTo(place('A sprained ankle'), { steps: 9 });
  await expect(place('A sprained ankle')).toContainText('Rest and ice');
  await page.getByRole('button', { name: 'Cool water' }).focus();
  await page.keyboard.press('Enter');
  // The first Enter picked the thing up, this one puts it down. The focus then goes to a thing
  // that is still left, so that work by keyboard can go on without a search.
  await place('A burn').getByRole('button').press('Enter');
  await expect(page.getByRole('button', { name: 'Leaning forward' })).toBeFocused();
  await expect(place('A burn')).toContainText('Cool water');
  expect(await violations(page)).toEqual([]);

  await next.click();
  await next.click();
  // The third question holds the learner back until its sound has ended.
  await expect(next).toBeDisabled();
  const sound = page.locator('audio');
  // Until the browser knows the sound's length, duration is not a number and the jump below would
  // fail.
  await expect
    .poll(() => sound.evaluate((audio: HTMLAudioElement) => audio.readyState))
    .toBeGreaterThan(0);
  // Jumps to 0.2 seconds before the end, so the end is reached by real playing without hearing it
  // all. Muting keeps the browser from refusing to play.
  await sound.evaluate((audio: HTMLAudioElement) => {
    audio.muted = true;
    audio.currentTime = audio.duration - 0.2;
    return audio.play();
  });
  await expect(next).toBeEnabled();

  await page.getByRole('button', { name: 'Hand in' }).click();
  const question = page.getByRole('dialog', { name: 'Hand in now?' });
  await expect(question).toContainText('Questions without an answer: 4');
  await question.getByRole('button', { name: 'Question 2' }).click();
  // The button in the dialog leads back to the question, and the focus lands on its heading.
  await expect(page.getByRole('heading', { name: 'What does this picture' })).toBeFocused();
});

test('an answer in own words arrives as it was written, and a person marks it', async ({
  page,
  domain,
}) => {
  await open(page, 21, 205);
  await page.getByRole('radio').first().check();
  await page.getByRole('button', { name: 'Next' }).click();
  const text = page.getByRole('textbox', { name: 'Write the first paragraph' });
  await text.pressSequentially('We are ');
  await page.getByRole('button', { name: 'Bold' }).click();
  // The keys go to whatever has the focus, so this works only if the press on "Bold" left the
  // cursor in the text.
  await page.keyboard.type('sorry');
  // Leaving the question and coming back shows that the text is kept.
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Previous' }).click();
  await expect(text).toHaveText('We are sorry');
  expect(await violations(page)).toEqual([]);

  await handIn(page);
  await expect(page.getByRole('heading', { name: 'being reviewed' })).toBeVisible();
  const [sent] = await domain.journal('POST v1/assessment/Status');
  const { answers } = sent!.body as SentAttempt;
  // The request holds the markup, with the typed space as a fixed one and the bold word in its
  // tag. The check on the page above could not show this, as it compares text only.
  expect(answers.flatMap(({ option }) => option.map(({ otherValue }) => otherValue))).toContain(
    '<p>We are&nbsp;<b>sorry</b></p>',
  );
});

test('after the result a learner compares their answers with the right ones', async ({ page }) => {
  await open(page, 11, 203);
  await page.getByRole('radio', { name: 'run through it' }).check();
  await handIn(page);
  await expect(page.getByRole('heading', { name: 'Not passed this time' })).toBeFocused();
  await expect(page.getByText('Your score is 0 %. To pass you need 60 %.')).toBeVisible();
  await page.getByRole('button', { name: 'Look at my answers' }).click();
  const first = page.locator('app-quiz-review section').first();
  // The s flag lets the dot run across line breaks, and the gaps allow for any spacing between
  // label, letter and answer.
  await expect(first).toContainText(
    /Not right.*Your answer\s*B\s*run through it\s*Right answer\s*A\s*turn round/s,
  );
  expect(await violations(page)).toEqual([]);
});

test.describe('answers that are pictures', () => {
  // The first answer has no name, so the picture's file name has to serve: "first-aid.png" is
  // found below as "first aid".
  const options = [
    { name: '', imgUrl: '/Courses/media/first-aid.png', isAnswer: true },
    { name: 'The way out', imgUrl: '/Courses/thumbnails/exit.svg' },
    { name: 'This sound', imgUrl: '/Courses/media/breathing-break.mp3' },
  ];
  const places = [
    { name: 'On the door', isLeft: true },
    { name: '', imgUrl: '/Courses/thumbnails/exit.svg' },
  ];
  // The first question offers answers to choose from, the second has places to be matched.
  const questions = [
    { questionTypeId: 1, name: 'Which one helps?', options },
    { questionTypeId: 4, name: 'Where does it belong?', options: places },
  ];
  const test301 = { id: 301, topicId: 11, name: 'Signs', questions };
  test.use({ organisation: { demo: true, data: { assessments: [test301] } } });

  test('are chosen by a press on them, and stand beside the right ones', async ({ page }) => {
    await open(page, 11, 301);
    const picture = page.getByRole('img', { name: 'first aid' });
    await picture.click();
    await expect(page.getByRole('radio', { name: 'first aid' })).toBeChecked();
    // Who listens has not chosen yet.
    await page.locator('audio').click();
    await expect(page.getByRole('radio', { name: 'first aid' })).toBeChecked();
    expect(await violations(page)).toEqual([]);
    await page.getByRole('button', { name: 'Next' }).click();
    await expect(page.getByRole('img', { name: 'exit' })).toBeVisible();
    await handIn(page);
    await page.getByRole('button', { name: 'Look at my answers' }).click();
    // The picture appears twice because the chosen answer is also the right one.
    await expect(picture).toHaveCount(2);
  });
});
