// Learners ask for help, read the answer, and close and reopen their ticket.
import { expect, test } from './fixture';

test.use({ organisation: { demo: true } });

test('a ticket goes to support with a file, is answered, closed and opened again', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  // This covers the status 500 with which the ticket is answered further down.
  expectProblem(/500/);
  await signIn('maya', '/b2b/support');
  const send = page.getByRole('button', { name: 'Send', exact: true });
  await send.click();
  // Subject and message are both empty, which makes two hints. The file isn't asked for.
  await expect(page.getByText('Please fill this in.')).toHaveCount(2);

  await page.getByLabel('Subject').fill('R&D film stops');
  await page.getByLabel('Your message').fill('It stops after a minute.');
  const file = page.locator('input[type=file]');
  // The file holds a single byte, so it is its kind and not its size that is refused.
  await file.setInputFiles({
    name: 'film.mkv',
    mimeType: 'video/x-matroska',
    buffer: Buffer.from('x'),
  });
  await expect(page.getByText("This kind of file can't be sent")).toBeVisible();
  // Choosing again replaces the earlier choice, so the film is gone without being removed first.
  await file.setInputFiles({
    name: 'stop.txt',
    mimeType: 'text/plain',
    buffer: Buffer.from('0:59'),
  });
  // The file arrives, the ticket doesn't: a second press sends the ticket alone.
  await domain.answer('POST v1/Ticket', { status: 500, times: 1 });
  await send.click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  // Whoever looks for the cause reads that it was the ticket, not its file.
  const logged = async () => JSON.stringify(await domain.journal('POST Admin/Logging'));
  // The entries are searched as one text, so the test needn't know which field holds the name. It
  // polls because the entry may arrive after the message on the page.
  await expect.poll(logged).toContain('SavData()');
  await send.click();
  await expect(page.getByText('Your ticket has arrived')).toBeVisible();
  await expect(page.getByLabel('Subject')).toHaveValue('');
  // Send was pressed twice with this file, yet it was saved once: the second press made use of the
  // first upload.
  expect(await domain.journal('POST Admin/V2/SaveFile/File')).toHaveLength(1);

  // A locator looks anew at each use, so this one finds the ticket in the open list, in the closed
  // list, and after either has been redrawn.
  const ticket = page.getByRole('listitem').filter({ hasText: 'R&D film stops' });
  await ticket.getByRole('button', { name: 'Read and answer' }).click();
  await expect(page.getByText('It stops after a minute.')).toBeVisible();
  // Only pictures and PDF files open: any other could act as its reader.
  const saved = page.waitForEvent('download');
  await page.getByRole('button', { name: 'stop.txt' }).click();
  // The wait began before the click, so a quick download isn't missed. The file has to come back
  // under the name it was sent with.
  expect((await saved).suggestedFilename()).toBe('stop.txt');
  await page.getByLabel('Your answer').fill('It is the film on pumps.');
  await send.click();
  // The answer is looked for within a list item, so the words in the input field alone wouldn't
  // do.
  await expect(page.getByRole('listitem').getByText('It is the film on pumps.')).toBeVisible();
  // The support side has answered by then.
  await domain.moveClock(10_000);
  // The conversation is left and opened again, so that the answer given in the meantime is
  // fetched.
  await page.getByRole('button', { name: 'Back to your tickets' }).click();
  await ticket.getByRole('button', { name: 'Read and answer' }).click();
  // The same words may stand there more than once, and a check on several matches would fail
  // without "first".
  await expect(page.getByText('Thank you for writing to us').first()).toBeVisible();
  await page.getByRole('button', { name: 'Back to your tickets' }).click();

  await ticket.getByRole('button', { name: 'Close the ticket' }).click();
  // The list of open tickets has to let go of it before the other tab is opened, or the ticket
  // found there could still be the old entry.
  await expect(ticket).toBeHidden();
  await page.getByRole('tab', { name: 'Closed' }).click();
  await ticket.getByRole('button', { name: /^View/ }).click();
  await expect(page.getByText('Closed on')).toBeVisible();
  // The button is pressed twice under the same name: this press brings up the question for a
  // reason, and the one after the reason is filled in sends it.
  await page.getByRole('button', { name: 'Reopen the ticket' }).click();
  await page.getByLabel('What is still wrong?').fill('It stops again.');
  await page.getByRole('button', { name: 'Reopen the ticket' }).click();
  await expect(page.getByText('The ticket is open again')).toBeVisible();
  await expect(ticket).toBeVisible();
});

test('a file is saved at an address with "www.", too', async ({ page, domain }) => {
  const { UserCode, password } = domain.user('maya');
  await page.goto(`${domain.url.replace('://', '://www.')}/login`);
  await page.getByRole('textbox', { name: /user name/i }).fill(UserCode);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: /^My account/ })).toBeVisible();
  // The origin is read from the page after the sign-in, so the test goes on at whatever address
  // that has led to.
  await page.goto(`${new URL(page.url()).origin}/b2b/support`);
  await page.getByLabel('Subject').fill('Film stops');
  await page.getByLabel('Your message').fill('After a minute.');
  const stop = { name: 'stop.txt', mimeType: 'text/plain', buffer: Buffer.from('0:59') };
  await page.locator('input[type=file]').setInputFiles(stop);
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  const ticket = page.getByRole('listitem').filter({ hasText: 'Film stops' });
  await ticket.getByRole('button', { name: 'Read and answer' }).click();
  // Getting the file back shows more than a successful upload would: the address stored with the
  // ticket has to work here, too.
  const saved = page.waitForEvent('download');
  await page.getByRole('button', { name: 'stop.txt' }).click();
  expect((await saved).suggestedFilename()).toBe('stop.txt');
});

test('a picture of a page goes along to support, and nothing half-written is lost unasked', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/refused the ticket/);
  await domain.change({ switches: { rbtTakeScreenshots: 'Yes' } });
  await signIn('maya', '/b2b/elearn');
  await page.getByRole('button', { name: /^My account/ }).click();
  await page.getByRole('button', { name: 'Send a picture to support' }).click();
  await expect(page.getByText('page.png')).toBeVisible();
  await page.getByLabel('Subject').fill('This page');
  await page.getByLabel('Your message').fill('What does it say?');

  const asked: string[] = [];
  // The listener is in place before the click that brings up the question, and serves once.
  // Dismissing means staying, so the menu's click must not change the page.
  page.once('dialog', (dialog) => {
    asked.push(dialog.message());
    void dialog.dismiss();
  });
  await page.getByRole('navigation', { name: 'Menu' }).getByText('Courses').click();
  await expect.poll(() => asked).toHaveLength(1);
  await expect(page.getByLabel('Your message')).toHaveValue('What does it say?');

  // Some servers refuse in words.
  await domain.answer('POST v1/Ticket', { body: 'Failed', times: 1 });
  const send = page.getByRole('button', { name: 'Send', exact: true });
  await send.click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await expect(page.getByLabel('Subject')).toHaveValue('This page');
  await send.click();
  await expect(page.getByText('Your ticket has arrived')).toBeVisible();
  // The journal holds the refused attempt as well, so the last entry is the one that was accepted.
  const [ticket] = (await domain.journal('POST v1/Ticket')).slice(-1);
  // Any address will do as long as it has at least one character, which shows that the picture
  // went along with the second attempt as well.
  expect(ticket!.body).toMatchObject({ FileURL: expect.stringMatching(/./) as unknown });
});

test('a ticket whose receipt gets lost is raised once', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/Timeout/);
  // The clock is replaced before the page loads, so the timers that the page sets can be moved on
  // by hand.
  await page.clock.install();
  await signIn('maya', '/b2b/support');
  await page.getByLabel('Subject').fill('No sound');
  await page.getByLabel('Your message').fill('The film on pumps is silent.');
  // Here the ticket does arrive and only the answer goes missing, so the page can't tell this from
  // a ticket that was lost.
  await domain.answer('POST v1/Ticket', { lost: 'answer', times: 1 });
  const send = page.getByRole('button', { name: 'Send', exact: true });
  await send.click();
  // Time may move on only after the call has gone out. Otherwise the jump could pass before the
  // page has begun to wait for an answer.
  await expect.poll(() => domain.journal('POST v1/Ticket')).toHaveLength(1);
  await page.clock.fastForward(30_000);
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await expect(page.getByLabel('Subject')).toHaveValue('No sound');
  await send.click();
  await expect(page.getByText('Your ticket has arrived')).toBeVisible();
  // Send was pressed twice and the first ticket had arrived already, but the list shows one.
  await expect(page.getByRole('listitem').filter({ hasText: 'No sound' })).toHaveCount(1);
});

test('a ticket that closes late is told of in the list that shows by then', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/Timeout/);
  await page.clock.install();
  await signIn('maya', '/b2b/support');
  await domain.answer('POST v1/Ticket/Manage', { lost: 'answer', times: 1 });
  // A click needs exactly one match, so the demo data must start with a single open ticket.
  await page.getByRole('button', { name: 'Close the ticket' }).click();
  await expect.poll(() => domain.journal('POST v1/Ticket/Manage')).toHaveLength(1);
  const closed = page.getByRole('tab', { name: 'Closed' });
  // The tab changes while the answer is still outstanding, so the outcome is settled when the
  // other list is on show.
  await closed.click();
  await page.clock.fastForward(30_000);
  await expect(page.getByText('The ticket is closed.')).toBeVisible();
  // The late message must not throw the learner back to the open tickets, and the list they look
  // at has to include the closed one.
  await expect(closed).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByRole('listitem').filter({ hasText: 'wrong name' })).toBeVisible();
});
