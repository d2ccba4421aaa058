/**
 * The page below the organisation's area that a text's link into the app names, as in
 * "navigateLink/elearn/7/19", with its ids enciphered; none when unknown. A class stands at the second
 * place after the start in announcements, at the third in banners, which name its training before it.
 */
export function linkedPage(
  link: string,
  encrypt: (text: string) => string,
  classAt: 2 | 3 = 2,
): string[] | undefined {
  const parts = link.split('/');
  const [, module, first = '', second = ''] = parts;
  switch (module) {
    case 'elearn':
      return ['elearn', 'courses', encrypt(first), 'details', encrypt(second), encrypt('0')];
    case 'assess':
      return ['assess', 'assesslist', encrypt(first), 'assessdetails', encrypt(second)];
    case 'classroomtraining':
      return ['classroomtraining', 'agenda', encrypt(parts[classAt] ?? ''), encrypt('USER')];
    case 'library':
      return ['library'];
    default:
      return undefined;
  }
}
