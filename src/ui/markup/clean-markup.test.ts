/*
 * Runs markup through the real purifier and compares what comes out as HTML. The first table has
 * to come back unchanged, the second names what is lost and what remains of it. Icons are allowed
 * more than texts, and links get a target of their own.
 */
import { cleanMarkup } from './clean-markup';

/**
 * The result is a fragment, so it is read back through a detached element. Expected strings
 * therefore have to be written as a browser serialises them: `open=""`, a written `tbody`, `&lt;`
 * for a bare sign.
 */
function shown(markup: string): string {
  const place = document.createElement('div');
  place.append(cleanMarkup(markup));
  return place.innerHTML;
}

describe("an author's markup", () => {
  it.each([
    ['colour', '<span style="color: red">the red wire</span>'],
    ['weight and alignment', '<p align="center"><b>never</b> <i>this</i></p>'],
    ['lists', '<ol start="3" type="a"><li>one</li></ol>'],
    ['tables', '<table border="1"><tbody><tr><td colspan="2">1</td></tr></tbody></table>'],
    ['sections that open', '<details open=""><summary>Fees</summary>None.</details>'],
    ['pictures', '<img src="https://lms.example/a.png" alt="a wire">'],
    ['a picture within the text', '<img src="data:image/png;base64,aGk=">'],
    ['what only looks like markup', 'a &lt; b &amp; c'],
  ])('keeps %s', (_, markup) => expect(shown(markup)).toBe(markup));

  // A form loses its tag but leaves its text, while scripts, style sheets and drawings go with all
  // they contain. Addresses are judged by their scheme: "x" has none and stays, but in "intent:x"
  // a colon follows letters that are not on the list, so the attribute goes. Styles are rebuilt
  // from a fixed list, which drops `position` and leaves `color`; 900px is a valid size and is
  // kept within a clamp that ends at 3rem.
  it.each([
    ['a script', 'a<script>alert(1)</script>b', 'ab'],
    ['a handler', '<img src="x" onerror="alert(1)">', '<img src="x">'],
    ['a script as an address', '<a href="javascript:alert(1)">a</a>', '<a>a</a>'],
    ['one that hides', '<a href=" jav&#x0A;ascript:alert(1)">a</a>', '<a>a</a>'],
    [
      'a page as an address',
      '<a href="data:text/html,<script>alert(1)</script>">a</a>',
      '<a>a</a>',
    ],
    ['a scheme of another app', '<a href="intent:x">a</a>', '<a>a</a>'],
    ['a frame', 'a<iframe src="https://evil.example"></iframe>', 'a'],
    ['a drawing that runs', '<svg onload="alert(1)"><a href="javascript:1">a</a></svg>', ''],
    ['a style sheet', '<style>body{display:none}</style>a', 'a'],
    ['a new base for links', '<base href="https://evil.example">a', 'a'],
    ['a form', '<form action="https://evil.example"><input name="pw">a</form>', 'a'],
    ['a name that hides one of ours', '<a id="config" name="body" class="modal">a</a>', '<a>a</a>'],
    [
      'a style that covers the page',
      '<p style="position: fixed; inset: 0; z-index: 9999; color: red">a</p>',
      '<p style="color: red">a</p>',
    ],
    [
      'a style that fetches',
      '<p style="background-image: url(https://evil.example/a); list-style-image: url(https://evil.example/b)">a</p>',
      '<p>a</p>',
    ],
    [
      'letters as large as the page',
      '<p style="font-size: 900px">a</p>',
      '<p style="font-size: clamp(0.7rem, 900px, 3rem)">a</p>',
    ],
  ])('loses %s', (_, markup, expected) => expect(shown(markup)).toBe(expected));

  it.each([
    '<i class="fa fa-star"></i>',
    '<svg viewBox="0 0 9 9" fill="red"><path d="M0 0h9v9z"></path></svg>',
  ])('keeps what draws an icon: %s', (icon) => {
    const place = document.createElement('div');
    // `true` allows the drawing tags and `class`. Only the drawing has a path, so only there does
    // a script slip in, and it has to be gone again; the font's sign passes as it is.
    place.append(cleanMarkup(icon.replace('<path', '<script>alert(1)</script><path'), true));
    expect(place.innerHTML).toBe(icon);
  });

  // `target` is not among the allowed attributes, so "_top" is lost first; the hook that runs
  // afterwards sets "_blank" and `rel`.
  it('opens links beside the app, and tells them nothing of it', () =>
    expect(shown('<a href="https://lms.example" target="_top">a</a>')).toBe(
      '<a href="https://lms.example" target="_blank" rel="noopener noreferrer">a</a>',
    ));
});
