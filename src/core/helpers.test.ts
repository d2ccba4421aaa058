/*
 * Sets up small pages in the test document, calls the static helpers on them and checks the
 * classes, attributes, focus and markup that result. The document is shared by all tests, so body
 * and added style sheets are cleared after each one.
 */
import { Helpers } from './helpers';

const page = (markup: string) => (document.body.innerHTML = markup);

afterEach(() => {
  page('');
  // These links hang in the head, which emptying the body doesn't touch.
  document.head.querySelectorAll('[domaincss]').forEach((link) => link.remove());
});

describe('the loading mask', () => {
  it.each([
    ['shows on a page without a frame', '', true, true],
    ['shows over a visible frame', '<i class="mainScreen"></i>', true, true],
    [
      'does not show over a hidden frame',
      '<i class="mainScreen" style="display:none"></i>',
      true,
      false,
    ],
    ['does not show under the full-page loader', '<i id="mainloader"></i>', true, false],
    [
      'shows when that loader is hidden',
      '<i id="mainloader" style="display:none"></i>',
      true,
      true,
    ],
    ['goes', '', false, false],
  ])('%s', (_, markup, on, expected) => {
    // The root starts with the mask on, so a case that expects none proves that it is taken away.
    page(`<app-root class="m-page--loading-non-block"></app-root>${markup}`);
    // Only a mask that shows removes this class; in the other cases it has to stay.
    document.body.classList.add('scroll_off');
    Helpers.setLoading(on);
    const root = document.querySelector('app-root');
    expect(root?.classList.contains('m-page--loading-non-block')).toBe(expected);
    expect(document.body.classList.contains('scroll_off')).toBe(!expected);
  });
});

it('covers a part of the page and gives the learner back the place where they were', () => {
  page('<form id="f"><button>Send</button></form>');
  const button = document.querySelector('button')!;
  button.focus();
  Helpers.block('#f', true);
  expect(document.querySelector('#f')?.hasAttribute('inert')).toBe(true);
  // Focus is given back only while the body is the active element, so that a learner who has moved
  // on isn't pulled back.
  button.blur();
  Helpers.block('#f', false);
  expect(document.querySelector('#f')?.hasAttribute('inert')).toBe(false);
  expect(document.activeElement).toBe(button);
});

it('adds the domain sheets in order, marked, each time', () => {
  Helpers.loadStyles('Head', ['/a.css', '/b.css']);
  // An address that is already there is added again at the end, where its rules come last in the
  // cascade.
  Helpers.loadStyles('Head', '/a.css');
  const links = [...document.head.querySelectorAll('link[domaincss="yes"][rel="stylesheet"]')];
  expect(links.map((link) => link.getAttribute('href'))).toEqual(['/a.css', '/b.css', '/a.css']);
});

it('shows a title as text, whatever markup it holds, and keeps the one there is for want of another', () => {
  page('<b class="apptitle"></b>');
  Helpers.setDomainTitle('Smith &amp; <img src=x onerror="alert(1)">Co');
  // The title is set as the text "Smith & Co"; innerHTML writes its ampersand as an entity again.
  expect(document.querySelector('.apptitle')?.innerHTML).toBe('Smith &amp; Co');
  Helpers.setDomainTitle('');
  expect(document.querySelector('.apptitle')?.innerHTML).toBe('Smith &amp; Co');
});

it('puts an element in the place of its parent', () => {
  page('<main><div><i appunwraptag></i><b></b></div></main>');
  Helpers.unwrapTag(document.querySelector('i')!);
  expect(document.querySelector('main')?.innerHTML).toBe('<i></i><b></b>');
});
