// The pages with which authors look at a course before learners do.
import type { Page } from '@playwright/test';
import { expect, test } from './fixture';
import { enciphered } from './launch';

test.use({ organisation: { demo: true } });

/** Answers the page's own messages with "OK", and keeps what they said. */
function messages(page: Page): string[] {
  const said: string[] = [];
  page.on('dialog', (dialog) => {
    said.push(dialog.message());
    void dialog.accept();
  });
  return said;
}

test.describe('a preview', () => {
  const open = (page: Page, url: string, type: string) => {
    const data = enciphered([url, type].map(encodeURIComponent).join('||'));
    return page.goto(`/assets/SCORM/PreviewCourse?t=1&data=${data}`);
  };

  test('runs a course that finds a run time and leaves no trace', async ({ page, domain }) => {
    const before = (await domain.journal()).length;
    await open(page, '/Courses/fire-safety/index.html', 'Scorm Course');
    const content = page.frameLocator('#courseHolder');
    await content.getByRole('button', { name: 'Start' }).click();
    await expect(content.getByText('Page 2 of 8')).toBeVisible();
    await expect(content.getByText('nothing is recorded')).toBeHidden();
    const read = await content.locator('body').evaluate(() => {
      const { API } = parent as unknown as { API: { LMSGetValue(element: string): string } };
      return ['lesson_mode', 'lesson_status', 'student_name'].map((name) =>
        API.LMSGetValue(`cmi.core.${name}`),
      );
    });
    expect(read).toEqual(['review', '', '']);

    await open(page, '/Courses/fire-safety/index.html', 'Scorm Course');
    await expect(content.getByText('Page 1 of 8')).toBeVisible();
    expect(await page.evaluate(() => ({ ...localStorage }))).toEqual({});
    expect(await domain.journal()).toHaveLength(before);
  });

  test('runs a course of the engine', async ({ page }) => {
    await open(page, 'Courses/difficult-calls/', 'Plomtic Course');
    const content = page.frameLocator('#courseHolder');
    await expect(content.getByRole('heading', { name: 'Calm in difficult calls' })).toBeVisible();
  });

  for (const [type, url, element] of [
    ['Video Course', '/Courses/media/extinguisher.webm', 'video'],
    ['Audio Course', '/Courses/media/breathing-break.mp3', 'audio'],
    ['Single File Course', '/Courses/media/first-aid.png', 'img'],
  ] as const) {
    test(`shows a ${type}`, async ({ page, domain }) => {
      const before = (await domain.journal()).length;
      await open(page, url, type);
      await expect(page.locator(`#mediaContainer ${element}`)).toBeVisible();
      await expect(page.locator('#url-wrapper')).toHaveCount(0);
      expect(await domain.journal()).toHaveLength(before);
    });
  }

  test('gives a Vimeo video its own controls', async ({ page, context }) => {
    await context.route('https://player.vimeo.com/**', (route) => route.fulfill({ body: 'Video' }));
    await open(page, 'https://player.vimeo.com/video/76979871', 'Video Course');
    await expect(page.locator('#mediaContainer iframe')).toHaveAttribute('src', /controls=1/);
  });

  test('says what is wrong with its address', async ({ page }) => {
    const said = messages(page);
    for (const [url, type, message] of [
      ['/Courses/null/index.html', 'SCORMCOURSE', 'Error loading course URL!'],
      ['javascript:alert("script")', 'SCORMCOURSE', 'Error loading course URL!'],
      ['javascript:alert("script")', 'VIDEOCOURSE', 'Error loading course URL!'],
    ] as const) {
      await open(page, url, type);
      await expect(page.getByRole('alert')).toContainText('open the preview again');
      await expect(page.getByText('Please Wait...')).toBeHidden();
      await expect(page.locator('iframe, video')).toHaveCount(0);
      expect(said.splice(0)).toEqual([message]);
    }
    await page.goto('/assets/SCORM/PreviewCourse?t=1&data=nonsense');
    await expect(page.getByRole('alert')).toContainText('open the preview again');
    expect(said).toEqual(['Error with launch data.']);
  });
});

test.describe('a preview at the size of other devices', () => {
  const open = (page: Page, url: string) =>
    page.goto(`/assets/SCORM/PreviewPlomticCourse?url=${encodeURIComponent(url)}`);
  const course = '/Plomtic_Engine/index.html?resolvePath=/Courses/difficult-calls';

  test('gives the course the share of the window that each device has', async ({ page }) => {
    await open(page, escape(course));
    const frame = page.locator('#courseHolder');
    await expect(page.frameLocator('#courseHolder').getByText('Page 1 of 4')).toBeVisible();
    const share = async () => {
      const [inner, outer] = [await frame.boundingBox(), await page.locator('main').boundingBox()];
      return [inner!.width / outer!.width, inner!.height / outer!.height].map((part) =>
        Math.round(part * 100),
      );
    };
    expect(await share()).toEqual([100, 100]);
    for (const [device, size] of [
      ['Phone, upright', [20, 80]],
      ['Phone, on its side', [40, 50]],
      ['Tablet, upright', [30, 90]],
      ['Tablet, on its side', [55, 85]],
      ['Desktop', [100, 100]],
    ] as const) {
      const button = page.getByRole('button', { name: device });
      await button.click();
      await expect(button).toHaveAttribute('aria-pressed', 'true');
      await expect.poll(share, device).toEqual(size);
    }
  });

  test('lets the course draw its marked area anew', async ({ page }) => {
    await open(page, course);
    const content = page.frameLocator('#courseHolder');
    await expect(content.getByText('Page 1 of 4')).toBeVisible();
    const called = content.locator('body').evaluate(
      () =>
        new Promise((resolve) => {
          const area = { left: 10 };
          Object.assign(window, {
            currentPageObj: { PageId: 'page-1', markarea: area },
            MarkDiv: (holders: HTMLCollection, ...rest: unknown[]) =>
              resolve([holders.length, ...rest]),
          });
          parent.document.getElementById('deviceIcon_3')!.click();
        }),
    );
    expect(await called).toEqual([0, true, { left: 10 }]);
  });

  test('shows no frame for an address that leads to no page', async ({ page }) => {
    for (const query of ['', '?url=', '?url=javascript:alert(1)', '?url=%E0%A4%A']) {
      await page.goto(`/assets/SCORM/PreviewPlomticCourse${query}`);
      await expect(page.getByRole('alert')).toContainText('Open the preview again');
      await expect(page.getByText('Please Wait...')).toBeHidden();
      await expect(page.locator('iframe')).toHaveCount(0);
    }
  });
});
