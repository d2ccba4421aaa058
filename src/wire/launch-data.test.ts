/*
 * Sends launch data from writer to reader and checks what arrives, along with the addresses built
 * around it. Layouts that the writer does not produce are joined and encrypted by hand. Storage is
 * an input too: it supplies a learning path id that was not sent, and the session from which
 * withSecrets completes an address.
 */
import {
  launchAddress,
  readLaunchData,
  withSecrets,
  writeLaunchData,
  youTubeAddress,
} from './launch-data';
import { decrypt, encrypt } from './stored-value';

const course = {
  userId: 42,
  student_name: 'Søren || Ann',
  course_id: 55,
  API_BaseURL: 'https://learn.example/api',
  url: 'https://learn.example/Courses/55/index.html?a=b c',
  coursetype: 'SCORM Course',
  SessionTimeSendByCourse: '00:30:00',
};

beforeEach(() => localStorage.clear());

it('carries a course from its page to the player', () => {
  localStorage.setItem('learningPathId', '7');
  const sent = writeLaunchData(course, 'course page');
  // The "||" in the name travels as %7C%7C, so the split finds just the 13 fields of a course
  // page. The learning path id is not among them and comes from storage.
  expect(decrypt(sent).split('||')).toHaveLength(13);
  expect(readLaunchData(sent)).toMatchObject({
    userId: '42',
    student_name: 'Søren || Ann',
    url: course.url,
    coursetype: 'SCORMCOURSE',
    learningPathId: '7',
    couponcode: '',
    AssignmentID: 0,
    isSCORMlogEnabled: false,
    hmacAPIUrl: 'https://learn.example/api',
  });
});

it('carries a step of a learning path with all that belongs to it', () => {
  localStorage.setItem('learningPathId', '7');
  const step = {
    ...course,
    learningPathId: 9,
    couponcode: null,
    isSCORMlogEnabled: true,
    AssignmentID: 3,
    internalApiurl: 'http://lms.internal/api',
  };
  const sent = writeLaunchData(step, 'learning path');
  // 23 fields and a closing "||" split into 24 texts, the last of them an empty PanelNeed. The 9
  // that was sent goes before the stored 7.
  expect(decrypt(sent).split('||')).toHaveLength(24);
  expect(readLaunchData(sent)).toMatchObject({
    learningPathId: '9',
    couponcode: '',
    AssignmentID: 3,
    isSCORMlogEnabled: true,
    hmacAPIUrl: 'http://lms.internal/api',
    PanelNeed: '',
  });
});

it.each([
  [['NOTES', 'C1', '9', 'LP', 'web'], { ReferenceObject: 'C1', MSTeamsclientType: 'web' }],
  [['false', 'web'], { ReferenceObject: '', MSTeamsclientType: 'web' }],
])('reads the references and client type behind %s', (behind, read) => {
  // Counted from 0, PanelNeed is text 23. Behind "NOTES" the client type is text 27, behind
  // "false" it is text 24, where ReferenceObject stands otherwise.
  const data = encrypt([...Array<string>(23).fill('x'), ...behind].join('||'));
  expect(readLaunchData(data)).toMatchObject(read);
});

it('takes a time in place of a learning path for none', () => {
  const data = encrypt([...Array<string>(14).fill('x'), '00:10:00'].join('||'));
  expect(readLaunchData(data)?.learningPathId).toBe('');
});

// The last two fail after decryption: one has no separator, and decodeURIComponent throws on the
// lone "%" of the other.
it.each(['', 'no launch data', encrypt('a single text'), encrypt('%||%')])('refuses %#', (data) => {
  expect(readLaunchData(data)).toBeNull();
});

it.each([
  ['SCORM Course', 'Launch'],
  ['Micro learning Course', 'Launch'],
  ['Video Course', 'LaunchMedia'],
])('opens a %s in assets/SCORM/%s', (coursetype, page) => {
  const address = launchAddress({ ...course, coursetype }, 'course page');
  // An address of another shape leaves the data empty, which reads as null and fails the
  // expectation.
  const [, data = ''] = new RegExp(`^assets/SCORM/${page}\\?t=\\d+&data=(.*)$`).exec(address) ?? [];
  expect(readLaunchData(data)?.course_id).toBe('55');
});

it.each([
  'https://www.youtube.com/watch?v=aqz-KE&t=10',
  'https://m.youtube.com/watch?app=desktop&v=aqz-KE',
  'https://youtu.be/aqz-KE?si=x1',
  'https://youtu.be/aqz-KE',
  'https://www.youtube.com/shorts/aqz-KE',
  'https://youtube.com/live/aqz-KE?feature=share',
  'www.youtube.com/watch?v=aqz-KE',
])('plays the film of %s', (address) =>
  expect(youTubeAddress(address)).toBe('https://www.youtube.com/embed/aqz-KE'),
);

it('plays a list of films', () =>
  expect(youTubeAddress('https://www.youtube.com/playlist?list=PL7&si=x1')).toBe(
    'https://www.youtube.com/embed/videoseries?list=PL7',
  ));

it.each(['https://www.youtube-nocookie.com/embed/aqz-KE?start=9', 'https://films.example/a?x=1'])(
  'leaves the player %s as it is',
  (address) => expect(youTubeAddress(address)).toBe(address),
);

describe('an address without secrets', () => {
  const own = { userCode: 'ann', domain_id: 7, pass: '', apiSecretKey: '' };
  const session = { 30: 'true', 21: 'ann', 1: '7', 22: 'secret', 7: 'key' };
  // Stores a session, with `stored` laid over it, and completes an address for it. The closing
  // time stays plain text because isAppSeen parses it directly; it counts as recent for less than
  // 10 seconds.
  const open = (launch: object, stored: object, secondsAway = 0) => {
    localStorage.setItem('closeTime', String(new Date(Date.now() - secondsAway * 1000)));
    for (const [key, value] of Object.entries({ ...session, ...stored })) {
      localStorage.setItem(key, encrypt(String(value)));
    }
    return withSecrets(readLaunchData(writeLaunchData({ ...course, ...launch }, 'course page'))!);
  };

  it('is completed for its learner', () => {
    expect(open(own, {})).toMatchObject({ course_id: '55', pass: 'secret', apiSecretKey: 'key' });
  });

  // The launch names "7 ann". The first three sessions give an empty text, "7 ben" and "8 ann";
  // the last one matches, but was left 11 seconds ago and has no opener.
  it.each([
    ['whose session has ended', { 30: '' }],
    ['after whom somebody else has signed in', { 21: 'ben' }],
    ['whose name somebody has in another organisation', { 1: '8' }],
    ['who has closed the app without signing out', {}, 11],
  ])('is dead for a learner %s', (_, stored, secondsAway = 0) =>
    expect(open(own, stored, secondsAway)).toBeNull(),
  );

  it('goes on in the window that the app has opened, however slow the app is', () => {
    vi.stubGlobal('opener', { closed: false });
    expect(open(own, {}, 60)).toMatchObject({ pass: 'secret' });
    vi.unstubAllGlobals();
  });

  it.each([
    ["somebody else's session", 'older', { 21: 'ben' }],
    ['a session that was left', 'older', {}, 11],
    ['a newer session of its learner', 'secret', {}],
  ])('is not mixed up with one that carries its own: beside %s', (_, pass, stored, away = 0) => {
    // With a key of its own the launch is judged by isAppSeen, so this open opener does not count:
    // after 11 seconds the older password stays. It gives way only to a recent session of the same
    // learner.
    vi.stubGlobal('opener', { closed: false });
    const launch = open({ ...own, pass: 'older', apiSecretKey: 'key' }, stored, away);
    expect(launch).toMatchObject({ pass, apiSecretKey: 'key' });
    vi.unstubAllGlobals();
  });
});
