const style = `
  @page { size: 12in 8in; margin: 0; }
  body { font: 14px/1.5 system-ui, sans-serif; color: #1b2130; margin: 0; padding: 1.5cm; }
  header img { max-height: 60px; }
  h1 { font-size: 22px; }
  img { max-width: 100%; }
  table { border-collapse: collapse; width: 100%; }
  th, td { text-align: start; padding: 4px 8px; border-bottom: 1px solid #d5d9e2; }
  tr, section { break-inside: avoid; }
  section { padding: 10mm 0; text-align: center; }
  button, [role='navigation'], .noprint { display: none; }
  footer { margin-top: 24px; }
  .sr-only { position: absolute; clip-path: inset(50%); width: 1px; height: 1px; overflow: hidden; }
`;

/** A copy whose charts are pictures as large as they show: a copied canvas is blank. */
function copyOf(element: HTMLElement): HTMLElement {
  const copy = element.cloneNode(true) as HTMLElement;
  const charts = element.querySelectorAll('canvas');
  copy.querySelectorAll('canvas').forEach((canvas, at) => {
    const chart = charts[at]!;
    const picture = new Image(chart.clientWidth);
    picture.src = chart.toDataURL('image/png');
    picture.alt = canvas.getAttribute('aria-label') ?? '';
    canvas.replaceWith(picture);
  });
  return copy;
}

/**
 * Prints parts of the page in a window of its own, which closes afterwards; call it within the click.
 * `styleSheet` is the organisation's. False: the browser let no window open.
 */
export function printParts(parts: HTMLElement[], title: string, styleSheet: string): boolean {
  const paper = window.open('', '_blank', 'top=0,left=0,width=800,height=900');
  if (!paper) return false;
  const { document: page } = paper;
  const { lang, dir } = document.documentElement;
  Object.assign(page.documentElement, { lang, dir });
  page.title = title;
  const own = Object.assign(page.createElement('style'), { textContent: style });
  const link = Object.assign(page.createElement('link'), { rel: 'stylesheet', href: styleSheet });
  page.head.append(link, own);
  page.body.append(...parts.map((part) => page.importNode(copyOf(part), true)));

  paper.onafterprint = () => paper.close();
  const pictures = [...page.images].filter((picture) => !picture.complete);
  // It prints also without what doesn't come.
  const loaded = [link, ...pictures].map(
    (part) => new Promise((done) => (part.onload = part.onerror = done)),
  );
  void Promise.all(loaded).then(() => paper.print());
  return true;
}
