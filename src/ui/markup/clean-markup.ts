import createPurifier from 'dompurify';

const tags =
  'a abbr b bdi bdo blockquote br caption center cite code col colgroup dd del details dfn div dl ' +
  'dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins kbd li mark ol p pre q rp rt ruby s samp ' +
  'small span strike strong sub summary sup table tbody td tfoot th thead tr tt u ul var';

/** No id, name or class: they could take the place, or the look, of what belongs to the page. */
const attributes =
  'align alt bgcolor border cellpadding cellspacing color cite colspan dir headers height href lang ' +
  'open reversed rowspan scope size span src start style title type valign value width';

/** Colour, weight, alignment, size, lists and tables. Nothing here loads, moves or covers anything. */
const styles = [
  'color',
  'background-color',
  'font-size',
  'font-style',
  'font-weight',
  'text-align',
  'text-decoration',
  'vertical-align',
  'list-style-type',
  'border-collapse',
  'border-color',
  'border-style',
  'border-width',
  'width',
];

/** An icon may be drawn, or be the sign of a font, which goes by its class. */
const iconTags = 'svg g path circle ellipse line polygon polyline rect';
const iconAttributes =
  'class viewBox d points cx cy r rx ry x x1 x2 y y1 y2 transform fill fill-rule stroke stroke-width ' +
  'stroke-linecap stroke-linejoin';

const purifier = createPurifier(window);
purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element.hasAttribute('style')) keepHarmlessStyles(element as HTMLElement);
  if (element.hasAttribute('href')) {
    element.setAttribute('target', '_blank');
    element.setAttribute('rel', 'noopener noreferrer');
  }
});

/** What the author's markup shows, without anything that acts on the page or the learner. */
export const cleanMarkup = (markup: string, isIcon = false): Node =>
  purifier.sanitize(markup, {
    ALLOWED_TAGS: `${tags} ${isIcon ? iconTags : ''}`.trim().split(' '),
    ALLOWED_ATTR: `${attributes} ${isIcon ? iconAttributes : ''}`.trim().split(' '),
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    // A scheme that we know, or none.
    ALLOWED_URI_REGEXP: /^(?:(?:https?|mailto|tel):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
    RETURN_DOM_FRAGMENT: true,
  }) ?? new DocumentFragment();

function keepHarmlessStyles(element: HTMLElement): void {
  const kept = styles
    .map((name) => [name, harmless(name, element.style.getPropertyValue(name))])
    .filter(([, value]) => value);
  if (kept.length === 0) element.removeAttribute('style');
  else element.setAttribute('style', kept.map((pair) => pair.join(': ')).join('; '));
}

function harmless(name: string, value: string): string {
  if (/url|image|initial/i.test(value)) return '';
  if (name === 'border-width')
    return /^[\d.]{1,3}(px|pt)$|^thin$|^medium$/.test(value) ? value : '';
  if (name !== 'font-size' || /^(x{0,2}-?(small|large)|medium)$/.test(value)) return value;
  // Readable, and never a letter as large as the page.
  return /^[\d.]+(px|pt|r?em|%)$/.test(value) ? `clamp(0.7rem, ${value}, 3rem)` : '';
}
