/*
 * Runs a real `CodeStep` against prepared server answers and a clock that the tests move. `start`
 * builds both and hands out the table of answers, so that a test can change what the server says
 * between two steps. The tests follow a code through request, typing, verdict, refusal, expiry and
 * going back, and count requests where a code must not be sent twice.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { environment } from '@/environments/environment';
import { base64ToText } from '@/wire/base64';
import { md5Hex } from '@/wire/signing';
import { CodeStep } from './code-step';

const sent = 'OTP send to registered mail id.';
const secret = 'their secret';
/**
 * At any desk but "b2b" the verdict is read as a digest, so the prepared answers are digests too.
 */
const whose = { desk: 'b2c', owner: { RequestedID: 'ann@mail.example', Flag: 'Login' } } as const;

/** The server has sent 433461; what it says can be changed on the way. */
async function start({ pause = '', answers = {} as Record<string, unknown> } = {}) {
  const server: Record<string, unknown> = {
    RequestOTP: sent,
    // Judges the newest request as the server would: the right code gets the valid word, any other
    // a word that `verdictOf` doesn't know. The digest includes the code that was sent, so it fits
    // that code alone.
    ValidateOTP: () => {
      const { OTP } = test.asked('ValidateOTP').at(-1)!.body as { OTP: string };
      const word = OTP === btoa('433461') ? environment.otpValidWord : 'wrong';
      return md5Hex(word + secret + base64ToText(OTP));
    },
    ...answers,
  };
  const test = signIn({
    session: { apiSecretKey: secret },
    switches: [['txtOTPRequestTimeDuration', pause]],
    answers: Object.fromEntries(
      Object.keys(server).map((call) => [
        call,
        () => {
          // Looked up at each call, not once at the start: that lets a test replace an answer
          // later, even with a promise that never settles.
          const answer = server[call];
          return typeof answer === 'function' ? (answer as () => unknown)() : answer;
        },
      ]),
    ),
  });
  // `CodeStep` and the `Questions` and `ResendWait` it makes call `inject`, which throws outside
  // an injection context.
  const step = TestBed.runInInjectionContext(() => new CodeStep());
  const type = (code: string) => {
    step.code.set(code);
    return step.check();
  };
  return { ...test, server, step, type };
}

describe('a one-time code', () => {
  // Just what `ResendWait` counts with is faked; other timers stay real.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] }));
  afterEach(() => vi.useRealTimers());

  it('is judged without the blanks that people copy, and once it was right costs no other one', async () => {
    const { asked, step, type } = await start();
    expect(await step.ask(whose)).toBe('sent');
    expect(step.hint()).toBe('OTP_TO_EMAIL');
    expect(await type('000')).toBe('invalid');
    expect(step.mistake()).toBe('OTPENTEREDISINVALID');
    expect(await type(' 433-461')).toBe('valid');
    expect(step.mistake()).toBe('');
    expect(await type('433 461')).toBe('valid');
    // "000" and the first right code were sent. "433 461" comes down to the same digits as the
    // proof and is answered without the server.
    expect(asked('ValidateOTP')).toHaveLength(2);
    // The next one is a new one.
    await step.ask();
    expect(step.code()).toBe('');
    await type('433461');
    // The new code has emptied the proof, so the same digits are sent once more.
    expect(asked('ValidateOTP')).toHaveLength(3);
  });

  it('is kept when somebody types it before the server has said that it is on its way', async () => {
    const { step, type } = await start();
    await step.ask(whose);
    await type('000');
    // Not awaited, so that the next code is typed while the request is open. It differs from the
    // "000" that stood there when asking began, and is therefore kept; the last `ask` finds the
    // field unchanged and empties it.
    void step.ask();
    expect(await type('433461')).toBe('valid');
    await step.ask();
    expect(step.code()).toBe('');
  });

  it('is checked after a question that somebody has given up', async () => {
    const { server, step, type } = await start();
    const answer = server['RequestOTP'];
    server['RequestOTP'] = new Promise(() => undefined);
    void step.ask(whose);
    // Without this, `check` would wait for a promise that never settles.
    step.leave();
    server['RequestOTP'] = answer;
    step.expect(whose);
    expect(await type('433461')).toBe('valid');
  });

  it('lets people wait as long as the organisation wants, also while they read their mail', async () => {
    const { step } = await start({ pause: '30' });
    await step.ask(whose);
    expect(step.wait.left()).toBe(30);
    // Moves the clock without a tick, as when a browser holds timers back. The next tick comes a
    // second later and finds 30 - 21 = 9 seconds left.
    vi.setSystemTime(Date.now() + 20_000);
    vi.advanceTimersByTime(1000);
    expect(step.wait.left()).toBe(9);
    vi.advanceTimersByTime(9000);
    expect(step.wait.left()).toBe(0);
  });

  it.each([
    'Maximum number for OTP request has been exceed. Please try after 15 minutes.',
    'Maximum number reached',
    'OTPFAILED',
  ])('that is refused with "%s" can be asked for again at once', async (answer) => {
    const { server, step, type } = await start();
    await step.ask(whose);
    await type('000');
    server['RequestOTP'] = answer;
    const before = step.mistake();
    await step.ask();
    // The verdict on "000" has given way to the refusal. A refusal doesn't start the wait and
    // leaves `whose` as it was, so the earlier code can still be checked.
    expect(step.mistake()).not.toBe(before);
    expect(step.wait.left()).toBe(0);
    // The one that was sent before still counts.
    expect(await type('433461')).toBe('valid');
  });

  it('that was never asked for is judged by nobody', async () => {
    const { asked, step, type } = await start();
    expect(await type('433461')).toBeUndefined();
    expect([step.mistake(), asked('ValidateOTP')]).toEqual(['OTPNOTSENT', []]);
  });

  it('for somebody whom the server does not know is asked for once', async () => {
    const { step } = await start({
      answers: { RequestOTP: 'Email ID / UserName Does Not Exist.' },
    });
    await step.ask(whose);
    // `isForNobody` is what keeps the resend button disabled.
    expect([step.isForNobody(), step.hint(), step.mistake()]).toEqual([
      true,
      '',
      'EMAILDOESNOTEXIST',
    ]);
  });

  it('can be asked for or sent again when no answer comes, and opens nothing for whoever went back', async () => {
    const { server, step, type } = await start();
    await step.ask(whose);
    const judge = server['ValidateOTP'];
    server['ValidateOTP'] = new Promise(() => undefined);
    step.code.set('433461');
    const verdict = step.check();
    expect(step.questions.busy()).toBe(true);
    // One question at a time: the second check gets no verdict and leaves the first one running.
    expect(await step.check()).toBeUndefined();
    server['ValidateOTP'] = judge;
    // Puts the same question again, now to a server that answers. It settles the promise that the
    // first `check` is still waiting for.
    step.questions.again();
    expect(await verdict).toBe('valid');

    await step.ask();
    const late = type('433461');
    step.leave();
    // The server may well have found the code right, but `leave` has counted the attempt on, so
    // the answer is dropped.
    expect(await late).toBeUndefined();
    expect([step.questions.busy(), step.code(), step.hint()]).toEqual([false, '', '']);
  });

  it('that has run out before it was used asks for a new one', async () => {
    const { asked, step, type } = await start();
    await step.ask(whose);
    await type('433461');
    step.lapse();
    expect([step.code(), step.hint(), step.mistake()]).toEqual(['', '', 'CODETOOLATE']);
    await type('433461');
    // `lapse` has emptied the proof too, so a code that was right before goes to the server again.
    expect(asked('ValidateOTP')).toHaveLength(2);
  });

  it('is judged at another desk where that knows the person by another name', async () => {
    const { asked, step, type } = await start({ answers: { checkrequestedotp: 'wrong' } });
    await step.ask({
      ...whose,
      judge: { desk: 'user', owner: { UserCode: 'ann', Flag: 'Login' } },
    });
    await type('433461');
    // The request went out from the "b2c" desk; the check takes both desk and owner from `judge`.
    // The verdict itself doesn't matter here.
    expect(asked('checkrequestedotp')[0]!.body).toMatchObject({ UserCode: 'ann' });
  });
});
