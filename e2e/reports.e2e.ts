/*
 * Checks the report pages against the demo organisation: that table, chart and selectors agree
 * with the report chosen last, and that saved and printed reports hold the same names as the
 * screen. Several tests make an answer late or hide the page to provoke an order of events that is
 * rare in real use. Wherever a response, download or popup is awaited, the waiting starts before
 * the click that causes it, because an event that has already passed can't be caught any more.
 * What is saved is opened again and read, not just counted as downloaded.
 */
import type { Download, Page } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import { readFile } from 'node:fs/promises';
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { violations } from './accessibility';
import { expect, test } from './fixture';

test.use({ organisation: { demo: true } });

/** The rows of the table on the screen, without its headings. */
const rows = (page: Page) => page.getByRole('tabpanel').locator('tbody tr:visible');
/**
 * Narrowed to what is visible, since the page can hold more than one selector with this label and
 * selectOption fails when its locator matches several.
 */
const choose = (page: Page, report: string) =>
  page.getByLabel('Report', { exact: true }).and(page.locator(':visible')).selectOption(report);

test('a learner sees how they do, and only the report that they chose last', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn('maya', '/b2b/report');
  await expect(page.getByRole('heading', { name: 'Certificates earned' })).toBeVisible();
  await page.getByRole('button', { name: 'View report' }).click();
  await expect(page.getByRole('heading', { name: 'Learning path completion' })).toBeVisible();
  await expect(page.getByRole('img', { name: 'Learning path completion' })).toBeVisible();
  // A list of patterns also fixes the number and order of the rows: these three and no others.
  await expect(rows(page)).toHaveText([/Completed\s*\d/, /In progress\s*\d/, /Not started\s*\d/]);
  expect(await violations(page, 'main')).toEqual([]);

  // Reset asks for the learning path report, whose answer is held back by 2500 ms. Meanwhile
  // another report is chosen and shown. Once the late answer is in, the table must still be that
  // of the later choice.
  await domain.answer('GET v1/Report/B2CLearningPath', { late: 2500 });
  const late = page.waitForResponse(/B2CLearningPath/);
  await page.getByRole('button', { name: 'Reset' }).click();
  await choose(page, 'Assessments passed and failed');
  await expect(rows(page)).toHaveCount(2);
  await late;
  await expect(rows(page).first()).toContainText('Evacuation: what you know already');
  expect(await violations(page, 'main')).toEqual([]);
});

test('the ranking on the screen is that of the learning path that its selector names', async ({
  page,
  domain,
  signIn,
}) => {
  const paths = await domain.data<{ quizzes: number[] }[]>('quizPaths');
  // Has the same quizzes as the first path except one, so its ranking comes out different and the
  // two tables can be told apart.
  const other = { id: 32, name: 'Road league', quizzes: paths[0]!.quizzes.slice(1) };
  await domain.change({ data: { quizPaths: [...paths, other] } });
  await signIn('maya', '/b2b/report');
  await choose(page, 'Top three in quizzes');
  await expect(rows(page).first()).toBeVisible();
  const first = await rows(page).allInnerTexts();
  const path = page.getByLabel('Learning path', { exact: true });
  await path.selectOption('Road league');
  await expect(rows(page)).not.toHaveText(first);
  await page.getByRole('button', { name: 'View report' }).click();
  // View report brings the first ranking back although the other path had been chosen. The
  // selector has to go back with it, or it would name a path whose ranking isn't shown.
  await expect(rows(page)).toHaveText(first);
  await expect(path.locator('option:checked')).toHaveText('Safety league');
});

test('a manager narrows the report of the team, and sees all again', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn('henrik', '/b2b/report');
  // The team's courses one by one come after their summary.
  const last = page.waitForResponse(/TeamCourseOrgReport/);
  await page.getByRole('tab', { name: 'Team performance' }).click();
  await page.getByRole('button', { name: 'Table' }).click();
  await last;
  // count doesn't wait, so the 21st row must be visible first; otherwise the total could be taken
  // from a table that is still filling.
  await expect(rows(page).nth(20)).toBeVisible();
  const all = await rows(page).count();
  // Counts the requests made so far. Compared before and after a click, it shows whether the page
  // asked the domain at all.
  const asked = async () => (await domain.journal('GET v1/Report/CourseTeamPerformance')).length;

  // A day has 86,400,000 ms, so day(-10) is the date ten days ago in UTC, in the yyyy-mm-dd form
  // of a date field.
  const day = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);
  await page.getByLabel('From', { exact: true }).fill(day(-10));
  // The end lies one day before the start. The page has to ask for another end date, empty the
  // field and send no request.
  await page.getByLabel('To', { exact: true }).fill(day(-11));
  const before = await asked();
  await page.getByRole('button', { name: 'View report' }).click();
  await expect(page.getByText('Choose an end date')).toBeVisible();
  await expect(page.getByLabel('To', { exact: true })).toHaveValue('');
  expect(await asked()).toBe(before);

  await page.getByLabel('To', { exact: true }).fill(day(0));
  await page.getByLabel('Department').selectOption('Customer Care');
  await page.getByRole('button', { name: 'View report' }).click();
  // Polled, because a plain count would be taken once, perhaps before the new rows arrive. The
  // line after it rules out an empty table, which would also have fewer rows.
  await expect.poll(() => rows(page).count()).toBeLessThan(all);
  await expect(rows(page).first()).toBeVisible();
  expect(await violations(page, 'main')).toEqual([]);

  await page.getByRole('button', { name: 'Reset' }).click();
  await expect(rows(page)).toHaveCount(all);
  await expect(page.getByLabel('Department')).toHaveValue('0');

  // Whoever asks about one course reads how many have completed that one.
  const counts = page.getByText(/Completed: \d+ of \d+ people/);
  const whole = await counts.innerText();
  await page.getByLabel('Course', { exact: true }).selectOption('Using an extinguisher');
  await page.getByRole('button', { name: 'View report' }).click();
  // Waits for the new numbers before the rows are counted, so that both belong to the same report.
  await expect(counts).not.toHaveText(whole);
  const done = await rows(page).filter({ hasText: 'Completed' }).count();
  // The word after the number is needed: without it, 1 would also be found at the start of 12.
  await expect(counts).toContainText(`Completed: ${done} of`);
});

test('a chart that comes while its window is hidden is there when it shows', async ({
  page,
  signIn,
}) => {
  await signIn('henrik', '/b2b/report');
  const hide = (isHidden: boolean) =>
    page.evaluate((hidden) => (document.body.style.display = hidden ? 'none' : ''), isHidden);
  await hide(true);
  // getByRole passes over hidden elements and click waits for a visible one, so the tab is found
  // by its attribute and the event is sent to it directly.
  await page.locator('[role=tab]', { hasText: 'Team performance' }).dispatchEvent('click');
  // The library writes the size of its drawing there.
  await expect(page.locator('canvas[style*=width]')).toBeAttached();
  await hide(false);
  await expect(page.getByRole('img', { name: 'Courses' })).toBeVisible();
});

/**
 * Gives the raw bytes, not a string; path waits until the download has finished.
 */
const textOf = async (download: Download) => readFile(await download.path());

test('reports are saved and printed, whatever the names in them hold', async ({
  page,
  context,
  domain,
  signIn,
}) => {
  // Polish letters, Devanagari, Arabic written from right to left, and markup that would run a
  // script if it were inserted as HTML.
  const names = ['Łucja Żółć', 'अनन्या शर्मा', 'ليلى حداد', '<img src=x onerror=alert(1)>'];
  const courses = await domain.data<{ id: number; name: string }[]>('courses');
  const runs = await domain.data<{ user: string; course: number }[]>('runs');
  const own = runs.filter(({ user }) => user === 'maya').map(({ course }) => course);
  // Gives the four names to the first four courses that maya has runs in, so they appear in her
  // own report. It relies on there being at least four such runs.
  names.forEach((name, at) => (courses.find(({ id }) => id === own[at])!.name = name));
  await domain.change({ data: { courses } });
  // The print window stays open, so that its content can be read.
  await context.addInitScript(() => (window.print = () => (document.body.id = 'printed')));
  await signIn('maya', '/b2b/report');
  await choose(page, 'Course completion');
  await expect(rows(page).first()).toBeVisible();

  const save = async (name: string) => {
    const download = page.waitForEvent('download');
    await page.getByRole('button', { name, exact: true }).click();
    const file = await download;
    return { name: file.suggestedFilename(), content: await textOf(file) };
  };
  const sheet = await save('Spreadsheet');
  expect(sheet.name).toBe('Course completion.xlsx');
  // An xlsx file is a zip archive of mostly XML parts, so each part is unpacked and read as text.
  const texts = Object.values(unzipSync(sheet.content)).map((part) => strFromU8(part));
  // The fourth name is left out because XML writes its angle brackets as entities, and the plain
  // text wouldn't be found.
  for (const name of names.slice(0, 3)) expect(texts.join()).toContain(name);
  const table = await save('PDF');
  expect(table.name).toBe('Course completion.pdf');
  // The bytes are copied into a plain Uint8Array, as pdf.js doesn't accept Node's Buffer.
  const pdf = await getDocument({ data: new Uint8Array(table.content) }).promise;
  const { items } = await (await pdf.getPage(1)).getTextContent();
  const words = items.map((item) => ('str' in item ? item.str : '')).join(' ');
  for (const name of names) {
    // Compared word by word, since a PDF may store one name in several pieces.
    for (const word of name.split(' ')) expect(words).toContain(word);
  }

  const print = async () => {
    const popup = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Print' }).click();
    const paper = await popup;
    // The id is set by the replacement for window.print, so finding it shows that the new window
    // really called for printing.
    await expect(paper.locator('#printed')).toBeVisible();
    return paper;
  };
  const paper = await print();
  for (const name of names) await expect(paper.getByText(name)).toBeVisible();
  await expect(paper.getByText('academy@acme.example')).toBeVisible();
  await paper.close();

  await page.getByRole('button', { name: 'Chart' }).click();
  const picture = await save('Picture');
  expect(picture.name).toBe('Course completion.png');
  // Bytes 1 to 3 of a PNG file spell its name; byte 0 isn't a letter.
  expect(picture.content.subarray(1, 4).toString()).toBe('PNG');
  expect((await save('PDF')).content.length).toBeGreaterThan(5000);
  const figure = await print();
  const drawn = await figure.getByRole('img', { name: 'Course completion' }).boundingBox();
  const numbers = await figure.getByRole('table').boundingBox();
  // The lower edge of the drawing may touch the table but not reach into it.
  expect(drawn!.y + drawn!.height).toBeLessThanOrEqual(numbers!.y);
});
