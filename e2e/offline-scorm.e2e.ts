/*
 * Plays a course in a page outside the app, with only the run-time script between the course and
 * localStorage. The test seeds the tables, builds a bare host page around the course and reads
 * back what the script has written.
 */
import { expect, test } from './fixture';

test.use({ organisation: { demo: true, answerTime: 0 } });

const script = '/assets/vendors/custom/OfflineScorm/APIAdapter.js';
const course = { id: 105, Ref_UserId: 7, courseStatus: 'InProgress', assessmentAttempts: 0 };
const tables = {
  scormTable: [{ courseID: 105, userID: 7, cmiID: 0, communicationID: 0, TotalTime: '01:00:00' }],
  coursedata: { courses: [course] },
  UserCourseStatusDetails: [],
  UserCourseStatusDetailsHistory: [],
};

test('any page can play a downloaded course with the run time for it', async ({ page }) => {
  // localStorage belongs to an origin, and setContent keeps the one visited here.
  await page.goto('/Courses/desk-setup/index.html');
  await page.evaluate((all) => {
    for (const [key, table] of Object.entries(all)) {
      localStorage.setItem(key, JSON.stringify(table));
    }
  }, tables);
  // Scripts run as they are parsed, so the stubs exist before the adapter loads, and setData has
  // run before the frame is created.
  await page.setContent(`<title>Host</title>
    <script>getGameData = saveGameData = () => undefined;</script>
    <script src="${script}"></script><script>setData(105, 7, 1);</script>
    <iframe src="/Courses/desk-setup/index.html"></iframe>`);
  const next = page.frameLocator('iframe').getByRole('button', { name: /Start|Next|Finish/ });
  const table = (name: string) =>
    page.evaluate((key) => JSON.parse(localStorage.getItem(key)!) as unknown, name);
  await next.click();
  await next.click();
  await expect
    .poll(() => table('scormTable'))
    .toMatchObject([{ LessonStatus: 'completed', cmiID: 1, IsSyn: '0' }]);
  await next.click();
  await expect.poll(() => page.evaluate(() => localStorage.getItem('shouldClose'))).toBe('yes');
  expect(await table('coursedata')).toMatchObject({ courses: [{ courseStatus: 'Completed' }] });
  // The run adds its seconds to the stored hour: 01:00:00 may become 01:00:03, not 00:00:03.
  expect(await table('scormTable')).toMatchObject([
    { TotalTime: expect.stringMatching(/^01:00:\d\d$/) },
  ]);
});
