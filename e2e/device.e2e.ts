import crypto from 'crypto-js';
import { expect, test } from './fixture';
import { storedFiles } from './phone-files';

const eventLog = 'data/LocalDB/localLogData.json';
/** As in the build's settings. */
const passphrase = 'Test-Pass#2027';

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
    expectProblem,
  }) => {
    expectProblem(/ERR_INTERNET_DISCONNECTED|HttpErrorResponse/);
    await signIn();
    await device.connect('none');
    await page.getByRole('button', { name: 'OK' }).click();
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
    const [event] = JSON.parse(crypto.AES.decrypt(once, passphrase).toString(crypto.enc.Utf8)) as {
      UserCode: string;
      Message: string;
      IsSyn: string;
    }[];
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
