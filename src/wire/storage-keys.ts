/**
 * Plain keys of local storage through which the app and the launch pages talk to each other. On a
 * phone the app reads the in-app browser's store instead.
 */
export const SharedKeys = {
  /** The enciphered signed-in flag; any change of its stored text means a sign-out. */
  hasLoggedIn: '30',
  /** Who is signed in, where, and what signs their requests. Enciphered. */
  domainID: '1',
  apiSecretKey: '7',
  UserCode: '21',
  UserPassWord: '22',
  learningPathId: 'learningPathId',
  /** Enciphered. */
  courseName: 'courseName',
  UserKeyValues: 'UserKeyValues',
  communicationid: 'communicationid',
  lesson_status: 'lesson_status',
  lesson_score: 'lesson_score',
  APIError: 'APIError',
  /** "yes" once the content has asked for its window to be closed. */
  shouldClose: 'shouldClose',
  courseLaunchEnvironment: 'courseLaunchEnvironment',
  pdfurl: 'pdfurl',
  CurrentSessionTime: 'CurrentSessionTime',
  TotalAccessTime: 'TotalAccessTime',
  singlefilestatus: 'singlefilestatus',
  /** Which content the media player shows; empty as long as it loads. */
  shownContent: 'shownContent',
  /** Whoever works in one page of ours keeps the session of the others awake. */
  lastActivity: 'lastActivity',
  /** When a page of the app was last alive. Whoever has closed them all is signed out by the next one. */
  closeTime: 'closeTime',
  /** The quiz that was opened last: it goes on in that tab alone. */
  runningQuiz: 'runningQuiz',
} as const;

/** Tells the other pages. A full store must not stop a course or a result. */
export function share(
  key: keyof typeof SharedKeys,
  value: string,
  store: Storage | null = localStorage,
): void {
  try {
    store?.setItem(SharedKeys[key], value);
  } catch (error) {
    console.warn(error);
  }
}
