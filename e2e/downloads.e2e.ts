/*
 * Covers content that lies on a phone: a launch page that plays single files, and the list of
 * downloads. The first test opens the launch page by its address, with type and file in the query,
 * and reads the result from `localStorage`, the page or an alert. The second fills the phone's
 * data and files itself, opens the list, takes the network away and deletes a course. It then
 * reads both stores again, because an empty list alone wouldn't show that the files are gone and
 * the progress is kept.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, learner, test } from './fixture';
import { keepLocalData, localData, storedFiles, storeFiles } from './phone-files';

test.describe('a file that lies on the phone', () => {
  // Encoding keeps the file's address one value of the query, whatever signs it holds.
  const play = (page: Page, type: string, url: string) =>
    page.goto(
      `/assets/LaunchMedia/Launch.html?_coursetype=${type}&_url=${encodeURIComponent(url)}`,
    );

  test('is played to its end, and nothing but a file is opened', async ({
    page,
    expectProblem,
  }) => {
    expectProblem(/404/);
    for (const [type, url, shown] of [
      ['VIDEOCOURSE', '/Courses/media/extinguisher.webm', 'video'],
      ['AUDIOCOURSE', '/Courses/media/breathing-break.mp3', 'audio'],
    ] as const) {
      await play(page, type, url);
      // Both rounds share the storage of one origin: the "completed" of the video would otherwise
      // pass for that of the audio.
      await page.evaluate(() => localStorage.removeItem('singlefilestatus'));
      await page.locator(shown).evaluate(async (media: HTMLMediaElement) => {
        media.muted = true;
        // The duration is NaN until the metadata has come. NaN > 0 is false, so the negated test
        // waits then, where `duration <= 0` would not.
        if (!(media.duration > 0)) {
          await new Promise((resolve) => media.addEventListener('loadedmetadata', resolve));
        }
        // Starts just before the end, so that the medium ends by playing: one of 10 seconds would
        // start at 9.7.
        media.currentTime = media.duration - 0.3;
        await media.play();
      });
      await expect
        .poll(() => page.evaluate(() => localStorage.getItem('singlefilestatus')))
        .toBe('completed');
    }
    await play(page, 'SINGLEFILECOURSE', '/Courses/media/first-aid.png');
    await expect(page.locator('img')).toBeVisible();

    await play(page, 'VIDEOCOURSE', '/Courses/media/none.mp4');
    await expect(page.getByRole('alert')).toContainText('could not be played');
    // The last file has played above as AUDIOCOURSE, so here it is the type that is refused and
    // not the file.
    for (const [type, url] of [
      ['YOUTUBECOURSE', 'javascript:parent.document.title="taken"'],
      ['YOUTUBECOURSE', 'data:text/html,hello'],
      ['Audio Course', '/Courses/media/breathing-break.mp3'],
    ] as const) {
      await play(page, type, url);
      await expect(page.getByRole('alert')).toContainText('nothing to play');
      await expect(page.locator('#mediaContainer')).toBeEmpty();
    }
  });
});

test.describe('the downloads on a phone', () => {
  test.use({ phone: { system: 'android' } });

  test('show what takes space; deleting one without a network keeps its progress', async ({
    page,
    domain,
    device,
    signIn,
  }) => {
    await signIn();
    const own = { Ref_UserId: learner.id, Ref_Domain_ID: domain.id };
    const folder = (id: number) => `downloadedpackeged/package-${id}`;
    const course = (id: number, IsDownloaded: string) => ({
      ...own,
      id,
      name: `Course ${id}`,
      type: 'SCORM Course',
      IsDownloaded,
      localPath: folder(id),
      newUpdatedPath: 'somewhere',
      courseStatus: 'Completed',
    });
    // `more` is spread last and so replaces the owner in `own`, as for course 7. The size is 2 ×
    // 1024 × 1024 bytes, which the list shows as 2.00 Mb.
    const entry = (courseid: number, DownloadStatus: string, more = {}) => ({
      ...own,
      courseid,
      FileName: `Course ${courseid}`,
      FolderName: `package-${courseid}`,
      DownloadStatus,
      IsDownloaded: DownloadStatus ? 1 : 0,
      IsDeleted: 0,
      Module: 'Elearn',
      fileType: 'zip',
      size: 2 ** 21,
      ...more,
    });
    await keepLocalData(page, {
      courseList: { topics: [], courses: [course(5, '1'), course(6, 'pending')] },
      // The app was closed while the second was on its way; the third is another learner's.
      downloadManager: [
        entry(5, 'Done'),
        entry(6, 'pending'),
        entry(7, 'Done', { Ref_UserId: 99 }),
      ],
    });
    for (const id of [5, 6]) {
      await storeFiles(page, { [`data/${folder(id)}`]: null, [`data/${folder(id)}/a.html`]: 'Hi' });
    }

    await page.goto('/b2b/download');
    const list = page.getByRole('main').getByRole('listitem').filter({ hasText: 'Course' });
    // A list of one pattern demands exactly one item, so neither the unfinished course 6 nor the
    // other learner's course 7 may show.
    await expect(list).toHaveText([/Course 5\s*2\.00 Mb/]);
    await expect(page.getByText('2.00 Mb on this phone')).toBeVisible();
    expect(await violations(page, 'main')).toEqual([]);

    await device.loseNetwork();
    const remove = page.getByRole('button', { name: 'Delete Course 5' });
    // The handler must be there before the click, and `once` lets it answer a single dialog. This
    // one says no, and the course has to stay.
    page.once('dialog', (dialog) => void dialog.dismiss());
    await remove.click();
    await expect(list).toHaveCount(1);
    page.once('dialog', (dialog) => {
      expect(dialog.message()).toContain('Are you sure to delete Course 5? It goes for everybody');
      void dialog.accept();
    });
    await remove.press('Enter');
    await expect(page.getByRole('heading', { name: 'Nothing here yet' })).toBeVisible();
    const { courses } = await localData<{ courses: object[] }>(page, 'courseList');
    // Holds for both courses: the unfinished one goes from "pending" to "0" as well, though nobody
    // deleted it by hand. The status is the progress that has to outlive the files.
    const free = { IsDownloaded: '0', newUpdatedPath: '', courseStatus: 'Completed' };
    expect(courses).toMatchObject([free, free]);
    expect(Object.keys(await storedFiles(page)).filter((path) => path.includes('package'))).toEqual(
      [],
    );
  });
});
