/** What the printed page looks like, whatever page it comes from. */
const styles = `
  body { font-family: Arial, sans-serif; margin: 0; }
  section { padding: 10mm 0; text-align: center; break-inside: avoid; }
  h3 { font-size: 18pt; margin: 0 0 4mm; }
  svg { width: 110mm; height: 110mm; }
`;

/** Prints a copy of an element in a window of its own, with the organisation's own style sheet. */
export function printDiv(element: HTMLElement, styleSheet: string): void {
  const page = window.open('', '_blank', 'left=0,top=0,width=800,height=900');
  if (!page) return;
  const { document: sheet } = page;
  sheet.title = 'Print tab';
  const look = sheet.createElement('link');
  look.rel = 'stylesheet';
  const own = sheet.createElement('style');
  own.textContent = styles;
  sheet.head.append(look, own);
  sheet.body.append(sheet.importNode(element, true));
  page.addEventListener('afterprint', () => page.close());
  // It prints also when the organisation has no style sheet.
  look.onload = look.onerror = () => page.print();
  look.href = styleSheet;
}
