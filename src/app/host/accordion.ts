/**
 * Makes the `[data-accordion]` sections inside the selected elements fold: a heading
 * `[data-control]` shows and hides the body `[data-content]` beside it. Of the sections in one
 * `[data-accordion-group]` only one is open. An open section has the class "open".
 */
export const accordionService = {
  init(selector: string): void {
    for (const section of document.querySelectorAll(`:is(${selector}) [data-accordion]`)) {
      const heading = section.querySelector<HTMLElement>('[data-control]');
      if (!heading || heading.hasAttribute('aria-expanded')) continue;
      if (heading.tagName !== 'BUTTON') {
        heading.setAttribute('role', 'button');
        heading.tabIndex = 0;
      }
      fold(section, !section.classList.contains('open'));
      heading.addEventListener('click', () => toggle(section));
      heading.addEventListener('keydown', (event) => {
        if (heading.tagName === 'BUTTON' || !['Enter', ' '].includes(event.key)) return;
        event.preventDefault();
        toggle(section);
      });
    }
  },
};

function toggle(section: Element): void {
  const wasOpen = section.classList.contains('open');
  const group = section.closest('[data-accordion-group]');
  for (const other of group?.querySelectorAll('[data-accordion].open') ?? []) {
    if (!other.contains(section)) fold(other, true);
  }
  fold(section, wasOpen);
}

function fold(section: Element, isClosed: boolean): void {
  section.classList.toggle('open', !isClosed);
  section.querySelector('[data-control]')?.setAttribute('aria-expanded', String(!isClosed));
  section.querySelector('[data-content]')?.toggleAttribute('inert', isClosed);
}
