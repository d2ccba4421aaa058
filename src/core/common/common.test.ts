import { atHostOf, fileName, filePath, processedUrl, queryValue, thumbnailUrl } from './addresses';
import { listToTree } from './lists';
import { isActiveEntry } from './menu';
import { pageRights } from './rights';
import { fileSize, maskedNumber, priceMarkup } from './texts';
import { signJwt } from './tokens';

const site = { domainUrl: 'https://acme.test/lms', domainProtoCol: 'https://' };
const noSite = { domainUrl: '', domainProtoCol: '' };
const noPicture = 'assets/app/media/img/b2c/NoImg.jpg';

describe('the address of a server path', () => {
  it.each([
    ['/img/a.png', 'https://acme.test/lms/img/a.png'],
    ['HTTP://other.test/a.png', 'HTTP://other.test/a.png'],
    ['www.acme.test/a.png', 'https://www.acme.test/a.png'],
    ['acme.test/lms/a.png', 'https://acme.test/lms/a.png'],
  ])('%s', (path, address) =>
    expect(
      [site, noSite].map((from) => processedUrl(from, 'https://acme.test/lms/', path)),
    ).toEqual([address, address]),
  );
});

it.each([
  ['https://acme.test/a.txt?b#c', 'https://www.acme.test/a.txt?b#c'],
  ['https://www.acme.test/a.txt', 'https://www.acme.test/a.txt'],
  ['https://files.test/a.txt', 'https://files.test/a.txt'],
])('a page at www.acme.test finds %s at %s', (address, here) =>
  expect(atHostOf(new URL('https://www.acme.test/b2b'), address)).toBe(here),
);

describe('the address of a picture', () => {
  it.each([
    [null, noPicture],
    [' - ', noPicture],
    ['undefined', noPicture],
    ['page.test', noPicture],
    ['http://x.test/a b.png', 'http://x.test/a b.png'],
    ['/img/a b.png', 'https://acme.test/lms/img/a%20b.png'],
    ['/img/me #1.png', 'https://acme.test/lms/img/me%20%231.png'],
    ['acme.test/img/a.png', 'https://acme.test/lms/img/a.png'],
    ['./assets/a.png', './assets/a.png'],
  ])('%s', (path, address) => expect(thumbnailUrl(site, path, 'page.test')).toBe(address));

  it('waits for the domain', () => expect(thumbnailUrl(noSite, 'a.png')).toBe(''));
});

describe('a query parameter', () => {
  it.each([
    ['code', '?code=1&codes=2', '1'],
    ['code', '?CODE=1', '1'],
    ['code', '?Code=1&code=2&Code=3', '2'],
    ['code', '?code=a+b%20c&x=1', 'a+b c'],
    ['code', '?back=/page?code=7', '7'],
    ['code', '?code&x=1', ''],
    ['code', '?codes=2', ''],
  ])('%s of %s', (name, text, value) => expect(queryValue(name, text)).toBe(value));
});

it.each([
  ['/files/Error #12.png', '/files/Error %2312.png'],
  ['/files/50% done?.txt', '/files/50%25 done%3F.txt'],
  ['/files/a%20b.txt', '/files/a%20b.txt'],
])('the file %s lies at %s', (path, address) => expect(filePath(path)).toBe(address));

it('takes a file name from a path, even from one that is badly encoded', () => {
  expect(fileName('/a/b%20c%2Fd.pdf')).toBe('b c%2Fd.pdf');
  expect(fileName('/a/100%.pdf')).toBe('100%.pdf');
});

it('writes sizes, masked numbers and prices for people', () => {
  expect([1536, 500, 1048576, 'none', 20480].map(fileSize)).toEqual([
    '1.5 KB',
    '500 bytes',
    '1.0 MB',
    '0 bytes',
    '20 KB',
  ]);
  expect(maskedNumber(3, 2, '9876543210')).toBe('987*****10');
  expect(maskedNumber(3, 2, '9876')).toBe('9876');
  expect([null, '200', '₹ | 200'].map(priceMarkup)).toEqual(['Free', '200/-', '₹ 200/-']);
  expect(priceMarkup('₹ | 250 | 200')).toBe('₹ <strike>250  </strike>&nbsp;200/-');
});

it('hangs a category tree; what has lost its parent is left out', () => {
  const row = (id: number, parent: number | string) => ({ id, parent });
  const tree = listToTree(
    [row(2, '1'), row(1, 0), row(4, 9), row(5, 4), row(6, '0')],
    'id',
    'parent',
  );
  expect(tree).toEqual([{ id: 1, parent: 0, children: [{ id: 2, parent: '1', children: [] }] }]);
});

it('lets the right to edit a page include the right to view it', () => {
  const row = { menuStructureID: '12', allowEdit: 0, allowView: 0, allowDelete: 0 };
  expect(pageRights([row, { ...row, allowEdit: 1 }])).toEqual({
    menuStructureID: 12,
    allowEdit: true,
    allowView: true,
    allowDelete: false,
  });
});

describe('the active entry of the side menu', () => {
  it.each([
    ['/b2b/elearn/courses', 'b2b', 'elearn', true],
    ['/b2b/elearn', 'b2b', '/elearn', true],
    ['/b2b/elearning', 'b2b', 'elearn', false],
    ['/b2b/downloads', 'b2b', 'feed', true],
    ['/admin/users', 'b2b', 'admin/users', true],
  ])('%s: %s %s', (page, model, path, active) =>
    expect(isActiveEntry(page, model, path)).toBe(active),
  );
});

it('signs a JSON Web Token', () => {
  // Signature made with `openssl dgst -sha256 -hmac key`.
  expect(signJwt({ sub: '7' }, 'key')).toBe(
    'eyJhbGciOiJIUzI1NiIsInR5cCI6IkpXVCJ9.eyJzdWIiOiI3In0.DcoyJW-czvfGy5Jx3eIXLuos79vfZ5g9IubbASScip0',
  );
});
