import { expect, test } from './fixture';
import { readable, storedFiles } from './phone-files';

const eventLog = 'data/LocalDB/localLogData.json';

test.describe('on a phone', () => {
  test.use({
    phone: { system: 'android' },
    organisation: {
      switches: { rbtOneSignal: 'Yes', txtOneSignalAppID: 'push-app', txtGoogleProjectNumber: '7' },
    },
  });

  test('what happens without network is kept unreadable over a restart, then reaches the server', async ({
    page,
    domain,
    device,
    signIn,
  }) => {
    await signIn();
    await device.loseNetwork();
    await page
      .locator('#HeaderDiv')
      .getByRole('button', { name: /notification/i })
      .click();
    await expect.poll(async () => Object.keys(await storedFiles(page))).toContain(eventLog);

    await device.connect('wifi');
    await page.reload();
    const text = (await storedFiles(page))[eventLog]!;
    // The worker that serves the phone's files takes a moment to begin.
    const served = () =>
      page.evaluate(async (path) => (await fetch(path)).text(), `/device-files/${eventLog}`);
    await expect.poll(served).toBe(text);
    const once = Buffer.from(text, 'base64').toString();
    const twice = Buffer.from(once, 'base64').toString('latin1');
    for (const form of [text, once, twice]) expect(form).not.toMatch(/LogType|notification/i);
    const [event] = readable<{ UserCode: string; Message: string; IsSyn: string }[]>(text);
    expect(event).toMatchObject({ UserCode: 'sam', IsSyn: '0' });

    await expect.poll(() => device.asked()).toContain('start push push-app');
    // The page frame carries out what the message orders.
    await expect(page.locator('#HeaderDiv')).toBeVisible();
    await device.ask(
      (phone) =>
        phone.push({ body: 'Please sign in again.', additionalData: { ForceLogout: 'true' } }),
      null,
    );
    await expect(page).toHaveURL(/login/);
    const sent = await domain.journal('POST Admin/Logging');
    expect(sent.map(({ body }) => (body as { Message: string }).Message)).toContain(event!.Message);
    expect(Object.keys(await storedFiles(page))).not.toContain(eventLog);
  });
});
