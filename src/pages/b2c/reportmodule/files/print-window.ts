/** What the printed page says of the organisation. */
export interface Company {
  /**
   * Becomes the source of the header's picture; when empty, the header has just the title.
   */
  CompanyLogo: string;
  /**
   * Of this and the next two, empty ones are left out of the footer; if all are empty, its heading
   * goes too.
   */
  CompanyAddress: string;
  CompanyMail: string;
  CompanyContactNo: string;
}

/**
 * Added after the caller's style sheet, so at equal specificity these rules win. Buttons and
 * navigation are hidden because the copy has them without their listeners.
 */
const style = `
  @page { size: 12in 8in; margin: 0; }
  body { font: 14px/1.5 system-ui, sans-serif; color: #1b2130; margin: 0; padding: 1.5cm; }
  header img { max-height: 60px; }
  h1 { font-size: 22px; }
  img { max-width: 100%; }
  table { border-collapse: collapse; width: 100%; }
  th, td { text-align: start; padding: 4px 8px; border-bottom: 1px solid #d5d9e2; }
  tr { break-inside: avoid; }
  button, [role='navigation'], .noprint { display: none; }
  footer { margin-top: 24px; }
  .sr-only { position: absolute; clip-path: inset(50%); width: 1px; height: 1px; overflow: hidden; }
`;

/** A copy whose charts are pictures: a copied canvas is blank. */
function copyOf(element: HTMLElement): HTMLElement {
  const copy = element.cloneNode(true) as HTMLElement;
  const charts = element.querySelectorAll('canvas');
  // Both lists are in document order, so the same index means the same chart. They are also
  // static: replacing a canvas does not shift the ones behind it.
  copy.querySelectorAll('canvas').forEach((canvas, at) => {
    const picture = new Image();
    picture.src = charts[at]!.toDataURL('image/png');
    picture.alt = canvas.getAttribute('aria-label') ?? '';
    canvas.replaceWith(picture);
  });
  return copy;
}

/**
 * Prints a part of the page in a window of its own, which closes afterwards; call it within the click.
 * Names are set as text: what they hold as markup does nothing. False: the browser let no window open.
 */
export function printPart(
  element: HTMLElement,
  title: string,
  styleSheet: string,
  company?: { details: Company; heading: string },
): boolean {
  const paper = window.open('', '_blank', 'top=0,left=0,width=auto');
  if (!paper) return false;
  const { document: page } = paper;
  page.title = title;
  // A new window has neither language nor direction of its own, and "text-align: start" in the
  // style depends on the direction.
  page.documentElement.lang = document.documentElement.lang;
  page.documentElement.dir = document.documentElement.dir;

  const add = <K extends keyof HTMLElementTagNameMap>(
    parent: HTMLElement,
    tag: K,
    content: Partial<HTMLElementTagNameMap[K]>,
  ) => {
    // Assigns properties, not markup: a title such as "<b>" is printed as those three characters.
    const made = Object.assign(page.createElement(tag), content);
    parent.append(made);
    return made;
  };
  if (styleSheet) add(page.head, 'link', { rel: 'stylesheet', href: styleSheet });
  add(page.head, 'style', { textContent: style });
  const header = add(page.body, 'header', {});
  if (company?.details.CompanyLogo) {
    add(header, 'img', { src: company.details.CompanyLogo, alt: '' });
  }
  add(header, 'h1', { textContent: title });
  // Importing clones once more, which would blank a canvas again, so copyOf must have turned the
  // charts into pictures before.
  page.body.append(page.importNode(copyOf(element), true));
  if (company) {
    const { CompanyAddress, CompanyMail, CompanyContactNo } = company.details;
    const lines = [CompanyAddress, CompanyMail, CompanyContactNo].filter(Boolean);
    const footer = add(page.body, 'footer', {});
    if (lines.length) add(footer, 'strong', { textContent: company.heading });
    for (const line of lines) add(footer, 'div', { textContent: line });
  }

  // Set before printing starts, since print() can hold up the script until its dialog is closed.
  paper.onafterprint = () => paper.close();
  // Pictures and style sheets must be there before printing, or the paper lacks them. A picture
  // that is already complete fires no further load event, so waiting for it would never end. The
  // class is taken from the new window, because each window has its own HTMLImageElement.
  const loaded = [...page.querySelectorAll<HTMLImageElement | HTMLLinkElement>('img, link')].map(
    (part) =>
      part instanceof (paper as Window & typeof globalThis).HTMLImageElement && part.complete
        ? null
        : new Promise((done) => {
            // An error counts as done too: a logo that cannot be loaded is missing on paper but
            // does not stop the printing.
            part.onload = part.onerror = done;
          }),
  );
  // Not awaited: true tells that the window opened, not that anything was printed.
  void Promise.all(loaded).then(() => paper.print());
  return true;
}
