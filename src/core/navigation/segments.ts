/** Pages outside the areas of a business model, by a text that their address holds. */
const rootPages = [
  'login',
  'logout',
  'coaching',
  'sso',
  'initiatesso',
  'redirect',
  'www',
  'jwtauthenticate',
  'deeplinkurl',
  'setnewpassword',
  'learningpathsummaryreport',
  'mobileaccess',
];
const passwordPages = ['changepassword', 'managepassword', 'passwordmanagement', 'forgotpassword'];
/** From these pages, which lie outside the areas too, addresses are taken as they are. */
const pagesOutside = [
  'admin_home',
  'listcatalogue',
  'approot/shoppingcart',
  'approot/cataloguedetails',
];

/** What an address says in words. Enciphered ids are random text in which any word may turn up. */
const wordsOf = (segments: string[]) =>
  segments.filter((segment) => !segment.startsWith('VTJGc2RHVmtYM')).join('/');

function belongsToArea(asked: string[], page: string): boolean {
  const path = asked.join('/');
  if (path === 'passwordmanagement/changepassword') return true;
  return (
    !rootPages.some((name) => wordsOf(asked).includes(name)) &&
    !passwordPages.includes(path) &&
    !pagesOutside.some((name) => page.includes(name))
  );
}

/**
 * The route to a page that a screen asks for, with the business model's area in front.
 * `page` is the address of the page that is open.
 */
export function routeTo(segments: string[], model: string, page: string): string[] {
  const [first = '', ...more] = segments;
  const start = first.replace(/^\/|\/+$/g, '');
  // An area without a page named begins at its start page.
  const asked = more.length === 0 ? (start || 'index').split('/') : [start, ...more];
  if (!belongsToArea(asked, page)) return decoded(asked);
  const namesArea = wordsOf(asked).includes(model);
  return decoded(removeDuplicates(namesArea ? asked : [model, ...asked]));
}

export const removeDuplicates = (segments: string[]): string[] => [...new Set(segments)];

/** Callers encode ids, some several times over. From a segment that can't be decoded on, all stay. */
export function decoded(segments: string[]): string[] {
  const result = [...segments];
  try {
    segments.forEach((segment, at) => {
      let text = segment;
      for (let time = 0; time < 10; time++) text = decodeURIComponent(text);
      result[at] = text;
    });
  } catch {
    // The rest is taken as it came.
  }
  return result;
}
