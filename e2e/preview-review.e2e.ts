// The pages with which authors look at a course before learners do.
import type { Page } from '@playwright/test';
import { type Domain, expect, test } from './fixture';
import { enciphered, reviewRecord } from './launch';

// These settings hold for the whole file unless a describe block sets the organisation again. Such
// a block replaces the value as a whole, which is why the reviews below repeat demo.
test.use({ organisation: { demo: true } });

/** Answers the page's own messages with "OK", and keeps what they said. */
function messages(page: Page): string[] {
  // The caller gets this array at once and the listener fills it later, so it must be read after
  // the dialog has come, or polled.
  const said: string[] = [];
  // Playwright closes dialogs by itself only while nobody listens. With this listener each dialog
  // has to be answered here, or the page's script would stay blocked in its alert or confirm.
  page.on('dialog', (dialog) => {
    said.push(dialog.message());
    // Accepting also answers a confirm with yes, which lets the deletion of a comment go through.
    void dialog.accept();
  });
  return said;
}

test.describe('a preview', () => {
  // Both parts are encoded before they are joined, so a bar inside an address cannot pass for the
  // separator: "/a|b" and "Scorm Course" become "%2Fa%7Cb||Scorm%20Course" before enciphering.
  const open = (page: Page, url: string, type: string) => {
    const data = enciphered([url, type].map(encodeURIComponent).join('||'));
    return page.goto(`/assets/SCORM/PreviewCourse?t=1&data=${data}`);
  };

  test('runs a course that finds a run time and leaves no trace', async ({ page, domain }) => {
    // The journal is measured before the first opening and compared after the second, so neither
    // the openings nor the step to page 2 may add an entry.
    const before = (await domain.journal()).length;
    await open(page, '/Courses/fire-safety/index.html', 'Scorm Course');
    const content = page.frameLocator('#courseHolder');
    await content.getByRole('button', { name: 'Start' }).click();
    await expect(content.getByText('Page 2 of 8')).toBeVisible();
    // An element that does not exist counts as hidden too. The check comes after page 2 has
    // appeared, so the course had its chance to complain that it found no run time.
    await expect(content.getByText('nothing is recorded')).toBeHidden();
    // This runs inside the frame, where parent is the preview page, so the values are read by the
    // same way that content in the frame has to the API.
    const read = await content.locator('body').evaluate(() => {
      const { API } = parent as unknown as { API: { LMSGetValue(element: string): string } };
      return ['lesson_mode', 'lesson_status', 'student_name'].map((name) =>
        API.LMSGetValue(`cmi.core.${name}`),
      );
    });
    expect(read).toEqual(['review', '', '']);

    // The same course is opened again after page 2 was reached; starting at page 1 shows that the
    // place was not kept.
    await open(page, '/Courses/fire-safety/index.html', 'Scorm Course');
    await expect(content.getByText('Page 1 of 8')).toBeVisible();
    // The spread turns the storage into a plain object that can be handed back from the browser;
    // an empty one means that not a single key was stored.
    expect(await page.evaluate(() => ({ ...localStorage }))).toEqual({});
    expect(await domain.journal()).toHaveLength(before);
  });

  test('runs a course of the engine', async ({ page }) => {
    // This address has no leading slash and names a folder instead of a file, unlike the one in
    // the test before.
    await open(page, 'Courses/difficult-calls/', 'Plomtic Course');
    const content = page.frameLocator('#courseHolder');
    await expect(content.getByRole('heading', { name: 'Calm in difficult calls' })).toBeVisible();
  });

  // One test is made for each row. The first becomes "shows a Video Course" and looks for
  // "#mediaContainer video".
  for (const [type, url, element] of [
    ['Video Course', '/Courses/media/extinguisher.webm', 'video'],
    ['Audio Course', '/Courses/media/breathing-break.mp3', 'audio'],
    ['Single File Course', '/Courses/media/first-aid.png', 'img'],
  ] as const) {
    test(`shows a ${type}`, async ({ page, domain }) => {
      const before = (await domain.journal()).length;
      await open(page, url, type);
      await expect(page.locator(`#mediaContainer ${element}`)).toBeVisible();
      // A count of zero demands that the element is absent, where a check for hidden would accept
      // one that is merely out of sight.
      await expect(page.locator('#url-wrapper')).toHaveCount(0);
      expect(await domain.journal()).toHaveLength(before);
    });
  }

  test('gives a Vimeo video its own controls', async ({ page, context }) => {
    // The route must stand before the preview opens, so that the player's request is answered here
    // and does not depend on the network.
    await context.route('https://player.vimeo.com/**', (route) => route.fulfill({ body: 'Video' }));
    await open(page, 'https://player.vimeo.com/video/76979871', 'Video Course');
    await expect(page.locator('#mediaContainer iframe')).toHaveAttribute('src', /controls=1/);
  });

  test('says that files are missing', async ({ page, expectProblem }) => {
    // The loop provokes these answers itself, so they are announced before the first address is
    // opened.
    expectProblem(/404/);
    for (const [url, type] of [
      ['/Courses/none/index.html', 'SCORM Course'],
      ['/Courses/media/none.mp4', 'Video Course'],
      ['/Courses/media/none.png', 'Single File Course'],
    ] as const) {
      // Each round loads a new document, so the alert found below cannot be left over from the
      // round before.
      await open(page, url, type);
      await expect(page.getByRole('alert')).toContainText('no content that can be shown');
    }
  });

  test('says what is wrong with its address', async ({ page }) => {
    const said = messages(page);
    // The types are written in capitals and without a space here, unlike in the tests above. The
    // script address is tried for a course and for a video, because the two are shown in different
    // elements.
    for (const [url, type, message] of [
      ['/Courses/null/index.html', 'SCORMCOURSE', 'Error loading course URL!'],
      ['javascript:alert("script")', 'SCORMCOURSE', 'Error loading course URL!'],
      ['javascript:alert("script")', 'VIDEOCOURSE', 'Error loading course URL!'],
    ] as const) {
      await open(page, url, type);
      await expect(page.getByRole('alert')).toContainText('open the preview again');
      await expect(page.getByText('Please Wait...')).toBeHidden();
      // Neither element may exist, so the refused address has not been put into one.
      await expect(page.locator('iframe, video')).toHaveCount(0);
      // Taking the messages out empties the shared list, so each round sees only its own;
      // otherwise the second would find two. This reads once without waiting, so it has to follow
      // the checks that wait for the page.
      expect(said.splice(0)).toEqual([message]);
    }
    // This value was not made by enciphered(), and the page has another message for it than for a
    // readable address that it refuses. The list is empty at this point because the last round
    // cleared it.
    await page.goto('/assets/SCORM/PreviewCourse?t=1&data=nonsense');
    await expect(page.getByRole('alert')).toContainText('open the preview again');
    expect(said).toEqual(['Error with launch data.']);
  });
});

test.describe('a preview at the size of other devices', () => {
  // This page takes the address itself as a parameter, where the other preview takes enciphered
  // data. Encoding keeps the question mark and the equals sign of the course's own query inside
  // that parameter.
  const open = (page: Page, url: string) =>
    page.goto(`/assets/SCORM/PreviewPlomticCourse?url=${encodeURIComponent(url)}`);
  const course = '/Plomtic_Engine/index.html?resolvePath=/Courses/difficult-calls';

  test('gives the course the share of the window that each device has', async ({ page }) => {
    // escape() adds a second layer of encoding: "?" becomes "%3F" here and "%253F" in open(). One
    // layer is left when the query has been read, and the course must still be found. The next
    // test passes the same address with one layer only.
    await open(page, escape(course));
    const frame = page.locator('#courseHolder');
    await expect(page.frameLocator('#courseHolder').getByText('Page 1 of 4')).toBeVisible();
    // Gives the frame's width and height as whole percentages of the main area: 200 of 1000 pixels
    // become 20. Rounding absorbs fractions of a pixel. A box is null while its element is not
    // visible, so the frame must have appeared first.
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
      // The measuring is repeated until it fits, so a size that settles only after the click is
      // accepted. The device's name tells in a failure which row it was.
      await expect.poll(share, device).toEqual(size);
    }
  });

  test('lets the course draw its marked area anew', async ({ page }) => {
    await open(page, course);
    const content = page.frameLocator('#courseHolder');
    await expect(content.getByText('Page 1 of 4')).toBeVisible();
    // evaluate() waits for the promise that is made in the page, so the test goes on only when
    // MarkDiv has been called, and runs into its time limit if that never happens.
    const called = content.locator('body').evaluate(
      () =>
        new Promise((resolve) => {
          const area = { left: 10 };
          // The globals are put on the window of the course, not on that of the preview, since
          // this code runs in the frame.
          Object.assign(window, {
            currentPageObj: { PageId: 'page-1', markarea: area },
            MarkDiv: (holders: HTMLCollection, ...rest: unknown[]) =>
              resolve([holders.length, ...rest]),
          });
          // The button belongs to the page around the frame. It is pressed in the same script that
          // sets the globals, so the call cannot come before they exist.
          parent.document.getElementById('deviceIcon_3')!.click();
        }),
    );
    // Only the number of holders is reported, because a collection of elements cannot be handed
    // back from the browser. Here it is empty, and the area arrives with its values unchanged.
    expect(await called).toEqual([0, true, { left: 10 }]);
  });

  test('shows no frame for an address that leads to no page', async ({ page }) => {
    // No query, an empty address, a script, and an escape sequence that is cut short:
    // decodeURIComponent throws on the last one, and the page has to show its alert all the same.
    for (const query of ['', '?url=', '?url=javascript:alert(1)', '?url=%E0%A4%A']) {
      await page.goto(`/assets/SCORM/PreviewPlomticCourse${query}`);
      await expect(page.getByRole('alert')).toContainText('Open the preview again');
      await expect(page.getByText('Please Wait...')).toBeHidden();
      await expect(page.locator('iframe')).toHaveCount(0);
    }
  });
});

test.describe('a review', () => {
  const code = 'CALLS-1';
  const author = 'Course Author';
  // The given values are spread last and so win over the defaults: comment B turns device 1 into
  // 3. CommentCode has no default, so each comment must bring its own.
  const comment = (values: object) => ({
    CourseCode: code,
    CommentReference: 'page-1',
    CommentStatus: false,
    DeviceTypeId: 1,
    CommentBy: author,
    AttachmentPath: '',
    UserProfile: '',
    objCourseReplyInfo: [],
    ...values,
  });
  // The first page has two open comments, A and B, and the second has one that is resolved, C. The
  // counts in the tests below rest on this, as does their order on the dates.
  const comments = [
    comment({
      CommentCode: 'A',
      CommentDescription: '<b>Shorter</b>, please',
      CommentedOn: '2026-12-01T09:00:00',
    }),
    comment({
      CommentCode: 'B',
      CommentDescription: 'The picture is cut off',
      CommentedOn: '2026-12-02T09:00:00',
      DeviceTypeId: 3,
    }),
    comment({
      CommentCode: 'C',
      CommentReference: 'page-2',
      CommentDescription: 'Which three steps?',
      CommentedOn: '2026-12-03T09:00:00',
      CommentStatus: true,
    }),
  ];

  // Opens a review and returns once its panel is visible. IsReviewer replaces the value in the
  // record because it is spread later, and it is of unknown type so that a test can also send the
  // text "true".
  async function open(page: Page, domain: Domain, IsReviewer: unknown = true) {
    const course = '/Plomtic_Engine/index.html?resolvePath=/Courses/difficult-calls';
    const record = { ...(await reviewRecord(domain, course, code)), IsReviewer };
    const data = encodeURIComponent(enciphered(JSON.stringify(record)));
    await page.goto(`/assets/SCORM/Review?t=1&data=${data}`);
    const panel = page.getByRole('complementary', { name: 'Comments' });
    await expect(panel).toBeVisible();
    return { panel, content: page.frameLocator('#courseHolder') };
  }

  // The comments are added to the demo organisation, which has to be named again because this
  // value replaces the one at the top.
  test.use({ organisation: { demo: true, data: { courseComments: comments } } });

  test('follows the course from page to page, and leads it by the menu', async ({
    page,
    domain,
  }) => {
    const { panel, content } = await open(page, domain);
    // A list of patterns demands exactly these articles in this order. B of 2 December stands
    // before A of 1 December although A is stored first, and the tags of A appear as text and do
    // not make it bold.
    await expect(panel.getByRole('article')).toHaveText([/The picture is cut off/, /<b>Shorter/]);
    await expect(panel.getByText('2/2 open')).toBeVisible();
    const menu = page.locator('#header select');
    await expect(menu.locator('option').first()).toHaveText('Calm in difficult calls - 2/2');

    await content.getByRole('button', { name: 'Start' }).click();
    // The second page has only C, which is resolved: none open out of one.
    await expect(panel.getByText('0/1 open')).toBeVisible();
    await expect(menu).toHaveValue('2');
    // The index counts from zero, so 3 picks the fourth entry and leads to page 4.
    await menu.selectOption({ index: 3 });
    await expect(content.getByText('Page 4 of 4')).toBeVisible();
    await expect(panel.getByText('Nobody has commented on this page yet.')).toBeVisible();
  });

  test('takes a comment with a file, its change and its end', async ({ page, domain }) => {
    const said = messages(page);
    const { panel } = await open(page, domain);
    // The comment is written with this device chosen, which the step with "Edit" relies on further
    // down.
    await page.getByRole('button', { name: 'Phone, on its side' }).click();
    const feedback = panel.getByPlaceholder('Enter feedback here');
    await feedback.fill('See my notes');
    await panel.getByLabel('Attach a file').setInputFiles({
      name: 'notes-on-the-first-page-of-all.txt',
      mimeType: 'text/plain',
      buffer: Buffer.from('Hello'),
    });
    await panel.getByRole('button', { name: 'Submit' }).click();
    // A locator searches anew at each use. Once the text has been changed this one finds nothing,
    // so the later steps use another.
    const own = panel.getByRole('article').filter({ hasText: 'See my notes' });
    // The label keeps the first 20 characters of the name and its ending; the download still
    // carries the full name.
    const file = own.getByRole('link', { name: 'notes-on-the-first-p...txt' });
    // Waiting starts before the click, so that a quick download is not missed.
    const saved = page.waitForEvent('download');
    await file.click();
    expect((await saved).suggestedFilename()).toBe('notes-on-the-first-page-of-all.txt');
    await expect(feedback).toHaveValue('');
    await expect(panel.locator('#file-chosen')).toBeEmpty();

    // Another device is chosen first; otherwise the check after "Edit" would hold without the
    // comment bringing its own device back.
    await page.getByRole('button', { name: 'Desktop' }).click();
    await own.getByRole('button', { name: 'More' }).click();
    await own.getByRole('button', { name: 'Edit' }).click();
    await expect(page.getByRole('button', { name: 'Phone, on its side' })).toHaveAttribute(
      'aria-pressed',
      'true',
    );
    await feedback.fill('My notes are in the file');
    await panel.getByRole('button', { name: 'Submit' }).click();
    const changed = panel.getByRole('article').filter({ hasText: 'My notes are in the file' });
    // No file is chosen during the change, so the link shows that the earlier attachment stays.
    await expect(changed.getByRole('link')).toBeVisible();
    // Two comments from the start and one new: the change replaced its text and did not add a
    // fourth.
    await expect(panel.getByRole('article')).toHaveCount(3);

    await changed.getByRole('button', { name: 'More' }).click();
    await changed.getByRole('button', { name: 'Delete' }).click();
    await expect(panel.getByRole('article')).toHaveCount(2);
    // The listener has said yes to this question. It is also the only dialog of the whole test, so
    // saving and changing raise none.
    expect(said).toEqual(['Are you sure you want to delete this comment?']);
  });

  test('opens what others attach only where it can do no harm', async ({ page, domain }) => {
    // An ending in capitals, a page that could run scripts, and a path that starts with an at
    // sign. Joined to the site's address without a slash, the last would turn the site into a user
    // name and lead to another host.
    const attached = ['/Uploads/plan.PDF', '/Uploads/plan.html', '@evil.example/plan.png'];
    await domain.change({
      data: {
        courseComments: attached.map((AttachmentPath, at) => ({
          ...comments[0],
          CommentCode: String(at),
          AttachmentPath,
          CommentedOn: `2026-12-0${at + 1}`,
        })),
      },
    });
    const { panel } = await open(page, domain);
    const links = panel.getByRole('link');
    await expect(links).toHaveCount(3);
    // The href property gives the full address as the browser resolves it, so this shows where a
    // press would lead and not just what was written.
    const opening = links.evaluateAll((all: HTMLAnchorElement[]) =>
      all.map(({ href, target, download }) => [href, target, download]),
    );
    // The picture and the PDF open in a window of their own. The HTML file has a download name
    // instead, so it is saved and does not run as a page of this site.
    expect(await opening).toEqual([
      [`${domain.url}/@evil.example/plan.png`, '_blank', ''],
      [`${domain.url}/Uploads/plan.html`, '', 'plan.html'],
      [`${domain.url}/Uploads/plan.PDF`, '_blank', ''],
    ]);
  });

  test('takes answers, and keeps one that is being written', async ({ page, domain }) => {
    const { panel } = await open(page, domain);
    const [first, second] = [0, 1].map((at) => panel.getByRole('article').nth(at));
    // This text is left standing before the other answer is sent, so that the panel's update after
    // sending happens while it is there.
    await second!.getByPlaceholder('Reply').fill('Not yet finished');
    await first!.getByPlaceholder('Reply').fill('Done');
    await first!.getByPlaceholder('Reply').press('Enter');
    await expect(first!.locator('.reply')).toContainText('Done');
    await expect(first!.getByPlaceholder('Reply')).toHaveValue('');
    await expect(second!.getByPlaceholder('Reply')).toHaveValue('Not yet finished');
  });

  test('ends with the approval, once all that is listed is resolved', async ({ page, domain }) => {
    const said = messages(page);
    const { panel } = await open(page, domain);
    const approve = panel.getByRole('button', { name: 'Mark Approved' });
    const landscape = page.getByRole('button', { name: 'Phone, on its side' });
    await expect(approve).toBeDisabled();
    await expect(landscape).toHaveClass(/marked/);
    // A resolved comment leaves the list, so the first button belongs to another one in the next
    // round. Waiting for the count in between keeps the second press from hitting the comment that
    // is on its way out.
    for (const left of [1, 0]) {
      await panel.getByRole('button', { name: 'Mark as resolved' }).first().click();
      await expect(panel.getByRole('article')).toHaveCount(left);
    }
    await expect(landscape).not.toHaveClass(/marked/);
    await panel.getByRole('button', { name: 'Filter' }).click();
    await panel.getByRole('button', { name: 'Show resolved comments' }).click();
    // Both resolved comments of this page come back. C is resolved as well but belongs to the
    // second page.
    await expect(panel.getByRole('article')).toHaveCount(2);

    await approve.click();
    // The list is polled because the dialog may come some time after the click.
    await expect.poll(() => said).toEqual(['The course is approved.']);
    expect(await domain.data('courseStatuses')).toEqual({ [code]: 'Approved' });
  });

  test('offers no approval to authors', async ({ page, domain }) => {
    // The record carries the text "true" and not the boolean, and the page then offers no
    // approval. The comments are awaited first, so that the missing button is not merely one that
    // has yet to be drawn.
    const { panel } = await open(page, domain, 'true');
    await expect(panel.getByRole('article')).toHaveCount(2);
    await expect(panel.getByRole('button', { name: 'Mark Approved' })).toHaveCount(0);
  });

  test('keeps a text that the server did not take', async ({ page, domain, expectProblem }) => {
    expectProblem(/500/);
    const said = messages(page);
    const { panel } = await open(page, domain);
    const call = 'POST Admin/CourseAuthority/ManageCourseComments';
    // This answer serves one call only, so the first attempt fails and the next meets the answer
    // that is set below.
    await domain.answer(call, { status: 500, times: 1 });
    const feedback = panel.getByPlaceholder('Enter feedback here');
    await feedback.fill('One more thing');
    await panel.getByRole('button', { name: 'Submit' }).click();
    await expect(panel.getByRole('alert')).toContainText('try again');
    // This time the server replies with a message of its own. It is shown in a dialog, and the
    // text must survive that too.
    await domain.answer(call, { body: { Message: 'REVIEW_IS_CLOSED' }, times: 1 });
    await panel.getByRole('button', { name: 'Submit' }).click();
    await expect.poll(() => said).toEqual(['REVIEW_IS_CLOSED']);
    await expect(feedback).toHaveValue('One more thing');
    // Both prepared answers are used up, so this attempt reaches the usual server and makes the
    // two comments three.
    await panel.getByRole('button', { name: 'Submit' }).click();
    await expect(panel.getByRole('article')).toHaveCount(3);
  });

  test('takes a text once, also when the answer gets lost', async ({ page, domain }) => {
    const { panel } = await open(page, domain);
    await expect(panel.getByRole('article')).toHaveCount(2);
    // Replaces the page's fetch so that one call is carried out by the server while the page
    // learns only of a failure.
    const loseAnswer = (call: string) =>
      page.evaluate((wanted) => {
        const { fetch } = window;
        window.fetch = async (...request) => {
          // The real request is finished first, so the comment is already stored when the error is
          // thrown.
          const answer = await fetch(...request);
          if (!String(request[0]).endsWith(wanted)) return answer;
          // The real fetch is put back before the error, so only the first matching call is lost
          // and a repeat gets its answer.
          window.fetch = fetch;
          throw new TypeError('The answer got lost.');
        };
      }, call);
    await loseAnswer('ManageCourseComments');
    const feedback = panel.getByPlaceholder('Enter feedback here');
    await feedback.fill('One more thing');
    await panel.getByRole('button', { name: 'Submit' }).click();
    // Exactly three: a fourth would mean that the text was stored twice, once by the lost call and
    // once by a repeat.
    await expect(panel.getByRole('article')).toHaveCount(3);
    await expect(feedback).toHaveValue('');

    await loseAnswer('ManageCourseCommentReplies');
    const reply = panel.getByRole('textbox', { name: 'Reply' }).first();
    await reply.fill('And another');
    await reply.press('Enter');
    await expect(panel.getByText('And another')).toBeVisible();
    await expect(reply).toHaveValue('');
    await expect(panel.getByRole('alert')).toBeHidden();
  });

  test('says so when its address tells nothing', async ({ page, domain }) => {
    const before = (await domain.journal()).length;
    // The data is properly enciphered but holds no JSON record such as open() sends. The page must
    // stop there, without an entry in the journal.
    await page.goto(`/assets/SCORM/Review?t=1&data=${enciphered('no||record')}`);
    await expect(page.getByRole('alert')).toContainText('This review could not be opened');
    expect(await domain.journal()).toHaveLength(before);
  });
});

test.describe('the way to an application elsewhere', () => {
  const application = 'https://onboarding.example/enter';

  // The rows fix how the query is read: names in other capitals count, a bare plus sign stays a
  // plus where form decoding would make it a space, and of two addresses the last one wins.
  for (const [what, query, token] of [
    ['as it was given', `?token=a%20b&url=${encodeURIComponent(application)}`, 'a b'],
    ['with its plus signs', `?URL=${application}&Token=a%2Bb+c`, 'a+b+c'],
    ['to the last address of two', `?url=https://x.example&token=1&url=${application}`, '1'],
  ] as const) {
    test(`hands over the token ${what}`, async ({ page, context }) => {
      let sent = '';
      // Answers in place of the application and keeps the body it was sent; a request without one
      // leaves an empty text.
      await context.route(application, (route) => {
        sent = route.request().postData() ?? '';
        return route.fulfill({ body: 'Welcome' });
      });
      await page.goto(`/assets/SCORM/launchexternal${query}`);
      await expect(page.getByText('Welcome')).toBeVisible();
      // The body is read as a form, and the comparison of all pairs demands that the token is its
      // only field.
      expect([...new URLSearchParams(sent)]).toEqual([['KelmoraNavigatorToken', token]]);
    });
  }

  test("is none in a page of ours: a stranger's would fill the academy's window", async ({
    page,
  }) => {
    const query = `?token=1&url=${encodeURIComponent(application)}`;
    // This page only serves as a surrounding of the same origin. The frame then gets a complete
    // link, so it is refused for being in a frame and not for what it lacks.
    await page.goto(`/assets/SCORM/launchexternal`);
    await page.evaluate((src) => {
      document.body.append(Object.assign(document.createElement('iframe'), { src }));
    }, `/assets/SCORM/launchexternal${query}`);
    const frame = page.frameLocator('iframe');
    await expect(frame.getByText('This link is incomplete')).toBeVisible();
  });

  test('ends with a word when the address leads nowhere', async ({ page }) => {
    const said = messages(page);
    // Nothing at all, a token without an address, a script as the address, and a token that cannot
    // be decoded beside an address that names no host.
    for (const query of ['', '?token=1', '?token=1&url=javascript:alert(1)', '?token=%&url=/x']) {
      await page.goto(`/assets/SCORM/launchexternal${query}`);
      await expect(page.getByRole('alert')).toContainText('This link is incomplete');
      await expect(page.getByText('Please Wait...')).toBeHidden();
    }
    expect(said).toEqual([]);
  });
});
