/** The route that an announcement's app link names, with its ids enciphered; none when unknown. */
export function routeOf(
  link: string,
  model: string,
  encrypt: (text: string) => string,
): string[] | undefined {
  const [, module, first = '', second = ''] = link.split('/');
  switch (module) {
    case 'elearn': {
      const course = ['details', encrypt(second), encrypt('0')];
      return [model, 'elearn', 'courses', encrypt(first), ...course];
    }
    case 'assess':
      return [model, 'assess', 'assesslist', encrypt(first), 'assessdetails', encrypt(second)];
    case 'classroomtraining':
      return [model, 'classroomtraining', 'agenda', encrypt(first), encrypt('USER')];
    case 'library':
      return [model, 'library'];
    default:
      return undefined;
  }
}
