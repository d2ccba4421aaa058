import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { messageOf, OwnPasswordService } from './own-password-service';

const reply = (text: string) =>
  `<?xml version="1.0"?><string xmlns="http://tempuri.example/">${text}</string>`;
const saying = (strAlertMessage: string) => ({
  Content: reply(JSON.stringify({ strAlertMessage })),
});

it.each([
  [saying('Hello').Content, 'Hello'],
  [reply('no JSON'), ''],
  [reply(''), ''],
  ['not XML', ''],
  [undefined, ''],
])('%s says "%s"', (content, message) => expect(messageOf(content)).toBe(message));

function start(answer: unknown, address = 'https://their.example') {
  const test = signIn({
    switches: [['txtAuthenticationWebServiceUrl', address]],
    answers: { PSService: answer },
  });
  const passwords = () =>
    test.asked('PSService').map(({ path }) => {
      const list = new URLSearchParams(path.split('?')[1]).get('param')!;
      const parameters = JSON.parse(list) as { ParamName: string; ParamValue: string }[];
      return parameters.find(({ ParamName }) => ParamName === 'strNewPassword')?.ParamValue;
    });
  return { ...test, passwords, service: TestBed.inject(OwnPasswordService) };
}

describe("an organisation's own password service", () => {
  it.each([
    [saying('Logged In Successfully'), ''],
    [saying('User Does not Exist. please check your login details.'), ''],
    [saying('Please enter Correct Password.'), 'INCORRECRPASSWORD'],
    [saying('Come back tomorrow'), 'TECHNICALISSUE'],
    [new Error('down'), 'TECHNICALISSUE'],
  ])('%o refuses with "%s"', async (answer, refusal) =>
    expect(await start(answer).service.refusalOf('ann', 'secret')).toBe(refusal),
  );

  it.each(['', '-', 'NA'])('gets no password where its address is "%s"', async (address) => {
    const { service, passwords } = start(null, address);
    expect(await service.refusalOf('ann', 'secret')).toBe('');
    expect(await service.change('ann', 'old', 'new', async () => '')).toBe('');
    expect(passwords()).toEqual([]);
  });

  it('holds the same password as the LMS, whichever refuses', async () => {
    const willing = start(saying('Password has been changed successfully.'));
    expect(await willing.service.change('ann', 'old', 'new', async () => '')).toBe('');
    expect(willing.passwords()).toEqual(['new']);
    const lmsRefuses = async () => 'CANNOTSETOLDPASSWORD';
    expect(await willing.service.change('ann', 'old', 'new', lmsRefuses)).toBe(
      'CANNOTSETOLDPASSWORD',
    );
    expect(willing.passwords()).toEqual(['new', 'new', 'old']);

    TestBed.resetTestingModule();
    const lms = vi.fn(async () => '');
    const unwilling = start(saying('New Password and Old Password can not be same.'));
    expect(await unwilling.service.change('ann', 'old', 'old', lms)).toBe(
      'NEWPWDANDOLDPWDCANNOTBESAME',
    );
    expect(lms).not.toHaveBeenCalled();
  });
});
