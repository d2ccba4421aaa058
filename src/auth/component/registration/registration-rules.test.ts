import { SignUpForm } from './sign-up-form';
import { isEmailValid, isMailAddress } from './email-rules';
import { bornBefore } from './birth-date';
import { answerOf, enrolmentOf } from './registration-answers';
import { getRandompassword, registrationRecord } from './registration-record';
import { templateOf } from './templates';

const filled = (values: Partial<SignUpForm>): SignUpForm => Object.assign(new SignUpForm(), values);

describe('an email address', () => {
  it.each([
    ["Siobhan.O'Brien+lms@learning.acme.academy", true],
    ['lee@firm.info', true],
    ['lee@acme', false],
    ['lee chan@acme.com', false],
    ['lee@acme.com,', false],
    [`${'a.'.repeat(50_000)}!`, false],
    [`a@${'a.'.repeat(50_000)}!`, false],
  ])('%.60s: %s', (address, right) => expect(isMailAddress(address)).toBe(right));

  it.each([
    ['lee@Acme.com', true],
    ['lee@GMail.com', false],
    ['lee@mail.yahoo.co.in', false],
    ['lee@gmail.com.example.org', false],
  ])('%s is of a company: %s', (address, own) => expect(isEmailValid(address)).toBe(own));
});

it.each([
  ['OTP send to registered email id.', { sent: true }],
  ['User Code already exists', { error: 'EMAILEXISTS', named: true }],
  ['Mobile Number already exists', { error: 'USERISEXISTS' }],
  ['maximum number of codes', { error: 'MAXIMUMNUMBEROFOTPREQUEST' }],
  ['You are already registered on Acme', { error: 'You are already registered on Acme' }],
  ['', { error: 'TECHNICALISSUE' }],
])('a registration answered with "%s"', (result, answer) =>
  expect(answerOf(result)).toEqual(answer),
);

it.each([
  ['User added successfully', { sent: true }],
  ['User already exists in parvell hevandra ~ since May', { sent: true, known: true }],
  ['User not eligible in parvell hevandra', { error: 'USEREXISTHEVANDRA' }],
  ['Aadhaar Number already exists', { error: 'USERISEXISTS' }],
  ['Email id already exists', { error: 'EMAILEXISTS', named: true }],
])('an enrolment answered with "%s"', (result, answer) =>
  expect(enrolmentOf(result)).toEqual(answer),
);

it.each([
  ['18.0', '2008-03-31'],
  ['18.1', '2008-02-29'],
  ['60', '1966-03-31'],
  ['', '2026-03-31'],
])('who is %s years old today was born on %s', (age, day) =>
  expect(bornBefore(age, new Date(2026, 2, 31))).toBe(day),
);

describe('a registration as it is sent', () => {
  const given = { language: '0', number: 123456 };

  it('holds what was chosen as names and as ids, and nothing that a typed value adds', () => {
    const form = filled({
      EmailID: 'lee@acme.com',
      CompanyName: 'Acme, UserType#Admin',
      ExtraField3: '2,5',
      masters: { Country: { Id: 3, Name: 'Sweden' }, State: { Id: 0, Name: 'Skåne' } },
    });
    expect(registrationRecord(form, templateOf('None'), '7', given)).toMatchObject({
      Ref_Domain_ID: '7',
      Country: 'Sweden',
      StateID: 0,
      UserMaster: '3,0,0,0',
      MasterData: 'Country#Sweden,State#Skåne,City#,Company#Acme- UserType-Admin',
      LanguageCode: 'en',
      ExtraField3: '2.5',
    });
  });

  it("repeats a pupil's identity code outside the master values", () => {
    const form = filled({ masters: { State: { Id: 11, Name: 'Goa' } } });
    const { IdentityCode } = registrationRecord(
      form,
      templateOf('PendrelWorld - Sequenced'),
      '7',
      given,
    );
    expect(IdentityCode).toBe('Goa123456');
  });

  it('begins with a password that nobody can guess', () => {
    const passwords = Array.from({ length: 200 }, getRandompassword);
    expect(new Set(passwords).size).toBe(200);
    expect(passwords.every((password) => /^[A-Za-z0-9]{6}$/.test(password))).toBe(true);
  });

  it.each<[string, Partial<SignUpForm>, string, string]>([
    [
      'PendrelWorld - Sequenced',
      { FirstName: 'Lee', section: 'A,B' },
      'Lee5550199',
      'Student Identity Code#Goa123456,Section#A-B,School Name#,User Language#0,Class#,State#Goa,Country#India',
    ],
    ['35Tolvek', { CityName: 'Goa, India' }, '5550199', 'Country#,City#Goa- India'],
    [
      'Parvell - Hevandra',
      { masters: { Location: { Id: 1, Name: 'Ål' } } },
      'ZVK-ÅL-123456',
      'Designation#Candidate,Location#Ål',
    ],
  ])('by %s in its own words', (name, values, userCode, masters) => {
    const form = filled({
      MobileNumber: '5550199',
      masters: { State: { Id: 11, Name: 'Goa' } },
      ...values,
    });
    const template = templateOf(name);
    expect(template.userCode(form, given)).toBe(userCode);
    expect(registrationRecord(form, template, '7', given).MasterData).toBe(masters);
  });
});
