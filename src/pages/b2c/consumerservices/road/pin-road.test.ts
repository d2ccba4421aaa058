/*
 * Drives a small concrete `PinRoad` against a faked server and checks its steps, its refusals and
 * whether the session is entered. The object `server` is shared: `Road` reads it when an M-PIN is
 * asked about, and the faked answers read and change it, so a right code or a new M-PIN affects
 * the next sign-in. Each test calls `start` for a road that stands at 'mpin'. `typeCode` and
 * `choose` only make sense after the step before them has been reached.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertService } from '@/appservices';
import { SignInSession } from '@/auth/session/session.exports';
import { signIn } from '@/core/testing';
import { environment } from '@/environments/environment';
import { md5Hex } from '@/wire/signing';
import { ConsumerSignIn } from '../consumer-sign-in';
import { type Moment, PinRoad } from './pin-road';

const secret = 'their long secret key';
/**
 * The reply that stands for a right code. It has to be built with the same secret as the
 * session's, and with the code's digits alone, though `typeCode` types a space between them.
 */
const valid = md5Hex(environment.otpValidWord + secret + '433461');
const sent = 'OTP send to registered mail id.';
/**
 * `refusalOf` makes INCORRECT_MPIN of this, since the account is known by then.
 */
const wrong = 'User Login Failed. Please Check Username and Password.';

/** An account whose M-PIN is 4821 and whose codes are 433461. */
const server = { pin: '4821', isOpen: false, remembersCodes: true, keepsOut: '' };

/**
 * The least that a page has to add to the road. Its start is 'who', but it is put at 'mpin' at
 * once, as if somebody had already been recognised.
 */
@Injectable()
class Road extends PinRoad<'who'> {
  readonly moments: Moment[] = [];

  constructor() {
    super('who');
    // Without an `arn` this is an investor, so `setPin` doesn't end a registration as well.
    this.account.set({ email: 'ann@mail.example', mobile: '', arn: '', euin: '' });
    this.step.set('mpin');
  }

  protected override record(moment: Moment): void {
    this.moments.push(moment);
  }

  /**
   * The order matters: a server that keeps people out says so even for a right M-PIN, and an open
   * registration comes before the M-PIN is compared.
   */
  protected ask(pin: string) {
    if (server.keepsOut) return Promise.resolve({ Message: server.keepsOut });
    if (server.isOpen) return Promise.resolve({ Message: 'PLEASE VALIDATE OTP' });
    const Message = pin === server.pin ? 'User Login Successful.' : wrong;
    return Promise.resolve({ Message });
  }

  protected entry(isProven: boolean) {
    return { startsAtHome: isProven };
  }
}

function start() {
  // True leaves the road at 'entering'; false would put it back to the step before.
  const enter = vi.fn(async () => true);
  const refused = vi.fn();
  const test = signIn({
    session: { apiSecretKey: secret },
    providers: [
      Road,
      { provide: ConsumerSignIn, useValue: { enter } },
      { provide: AlertService, useValue: { hide: () => undefined, error: refused } },
    ],
    answers: {
      RequestOTP: sent,
      // A right code closes the registration, or the sign-in that follows would ask for a code
      // again.
      ValidateOTP: () => {
        server.isOpen = false;
        return valid;
      },
      checkrequestedotp: valid,
      IsRegistrationComplete: 'VALIDATE',
      // The new M-PIN is fixed, whatever was sent, so only `choose('8642')` can sign in
      // afterwards.
      PasswordManagement: () => {
        if (!server.remembersCodes) return { message: 'NoSuchUser' };
        server.pin = '8642';
        return { message: 'Password Changed Successfully.' };
      },
    },
  });
  const road = TestBed.inject(Road);
  const typeCode = () => {
    road.code.code.set('433 461');
    return road.checkCode();
  };
  // Fills both fields as the form would, though `setPin` reads just the first.
  const choose = (pin: string) => {
    road.first.set(pin);
    road.second.set(pin);
    return road.setPin();
  };
  return { ...test, choose, enter, refused, road, typeCode };
}

describe('the way of consumers into the portal', () => {
  // `server` outlives a test, and some tests change it.
  beforeEach(() =>
    Object.assign(server, { pin: '4821', isOpen: false, remembersCodes: true, keepsOut: '' }),
  );

  it('leads in by an M-PIN, and a wrong one stays where it was typed', async () => {
    const { enter, refused, road } = start();
    road.pin.set('1111');
    await road.enter();
    expect([refused.mock.lastCall, road.step(), road.pin()]).toEqual([
      ['INCORRECT_MPIN'],
      'mpin',
      '1111',
    ]);
    road.pin.set('4821');
    await road.enter();
    // One call in all: the wrong M-PIN before never got as far as the session.
    expect([enter.mock.calls.length, road.step()]).toEqual([1, 'entering']);
  });

  it('leads whoever has forgotten it over a code and a new M-PIN straight in', async () => {
    const { choose, enter, road, typeCode } = start();
    await road.forgot();
    expect(road.step()).toBe('code');
    await typeCode();
    expect(road.step()).toBe('new mpin');
    await choose('8642');
    expect(enter).toHaveBeenCalledOnce();
  });

  it('asks for another code when the new M-PIN comes too late', async () => {
    const { choose, enter, road, typeCode } = start();
    await road.forgot();
    await typeCode();
    server.remembersCodes = false;
    await choose('8642');
    expect([road.step(), road.code.mistake()]).toEqual(['code', 'CODETOOLATE']);
    server.remembersCodes = true;
    // What the code opens is still set from `forgot`, so a right one leads to 'new mpin' again.
    await road.code.ask();
    await typeCode();
    // The entries outlive the detour, and the M-PIN needn't be typed again.
    expect([road.step(), road.first()]).toEqual(['new mpin', '8642']);
    await road.setPin();
    expect(enter).toHaveBeenCalledOnce();
  });

  // The M-PIN stays in `pin` while the code is checked. After that `proveAddress` calls `enter`
  // again with 4821, which now meets a closed registration.
  it('ends a registration that was left open, and goes on with its M-PIN', async () => {
    const { enter, road, typeCode } = start();
    server.isOpen = true;
    road.pin.set('4821');
    await road.enter();
    expect(road.step()).toBe('code');
    await typeCode();
    expect(enter).toHaveBeenCalledOnce();
  });

  // Each row holds the server's message, the text shown, the status logged and the moments noted.
  // A locked account isn't noted as refused, because nothing was mistyped.
  it.each([
    ['You are Locked at Login. Contact Your Reporting Authority.', 'USERLOCKED', 'SUCCESS', []],
    ['MAXCONCURRENCYREACH', 'MAXCONCURRENCYREACH', 'SUCCESS', ['refused']],
    ['Closed on Sundays', 'Closed on Sundays', 'FAILED', ['refused']],
  ])('tells whom neither a code nor an M-PIN lets in: %s', async (Message, text, status, noted) => {
    const { refused, road, typeCode } = start();
    server.keepsOut = Message;
    const session = TestBed.inject(SignInSession);
    // A sign-in by code asks through the session, one by M-PIN through `Road.ask`; both have to
    // give the same message.
    vi.spyOn(session, 'ask').mockResolvedValue({ Message });
    const log = vi.spyOn(session, 'log').mockReturnValue();
    await road.useCode();
    await typeCode();
    // Checked before the M-PIN is tried, so both calls stem from the code.
    expect([refused.mock.lastCall, log.mock.lastCall]).toEqual([[text], [Message, status]]);
    road.usePin();
    await road.enter();
    // The code's refusal records no such moment, so the one noted comes from the M-PIN.
    expect(road.moments.filter((moment) => moment === 'refused')).toEqual(noted);
  });

  it('logs a sign-in by code that the server has failed', async () => {
    const { enter, road, typeCode } = start();
    const session = TestBed.inject(SignInSession);
    vi.spyOn(session, 'ask').mockRejectedValue(new Error('down'));
    const log = vi.spyOn(session, 'log').mockReturnValue();
    await road.useCode();
    await typeCode();
    // Just one entry: without an answer `enterProven` stops before it logs a refusal.
    expect(log.mock.calls).toEqual([['down', 'FAILED']]);
    expect(enter).not.toHaveBeenCalled();
  });

  it('leads back the way that somebody came', async () => {
    const { road, typeCode } = start();
    await road.forgot();
    await typeCode();
    const steps = [];
    for (let step = 0; step < 2; step++) {
      road.back();
      steps.push(road.step());
    }
    // The code was asked for at 'mpin', so 'new mpin' leads there and not to the code; from 'mpin'
    // it is always the start.
    expect(steps).toEqual(['mpin', 'who']);
    expect(road.isAtStart()).toBe(true);
  });
});
