/**
 * The page below the organisation's area that a text's link into the app names, as in
 * "navigateLink/elearn/7/19", with its ids enciphered; none when unknown. A banner names a class behind
 * its training. An announcement's address of a course goes on behind it, which the course's page ignores.
 */
export function linkedPage(
  link: string,
  encrypt: (text: string) => string,
  source: 'announcement' | 'banner',
): string[] | undefined {
  const isBanner = source === 'banner';
  const [, module, first = '', second = ''] = link.split('/');
  switch (module) {
    case 'elearn': {
      const course = ['elearn', 'courses', encrypt(first), 'details', encrypt(second)];
      return isBanner ? course : [...course, encrypt('0')];
    }
    case 'assess':
      return ['assess', 'assesslist', encrypt(first), 'assessdetails', encrypt(second)];
    case 'classroomtraining':
      return ['classroomtraining', 'agenda', encrypt(isBanner ? second : first), encrypt('USER')];
    case 'library':
      return ['library'];
    default:
      return undefined;
  }
}
