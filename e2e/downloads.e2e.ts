import type { Page } from '@playwright/test';
import { expect, test } from './fixture';

test.describe('a file that lies on the phone', () => {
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
      await page.evaluate(() => localStorage.removeItem('singlefilestatus'));
      await page.locator(shown).evaluate(async (media: HTMLMediaElement) => {
        media.muted = true;
        if (!(media.duration > 0)) {
          await new Promise((resolve) => media.addEventListener('loadedmetadata', resolve));
        }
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
