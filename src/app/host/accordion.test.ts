/*
 * Builds a small page with a group of two sections, one section without a group and one outside
 * the selected element, then folds them by click and by key.
 */
import { accordionService } from './accordion';

const section = (name: string, state = '') => `
  <section data-accordion class="${state}" id="${name}">
    <h3 data-control>${name}</h3>
    <div data-content>...</div>
  </section>`;

it('folds the sections of a group, one open at a time, and those without a group freely', () => {
  document.body.innerHTML = `
    <div id="page">
      <div data-accordion-group>${section('a', 'open')}${section('b')}</div>${section('c')}
    </div>${section('elsewhere', 'open')}`;
  accordionService.init('#page, #missing');
  // The second call must skip headings that are already set up. With two listeners each, one click
  // would open a section and close it again.
  accordionService.init('#page');
  const press = (name: string) =>
    document.querySelector<HTMLElement>(`#${name} [data-control]`)!.click();
  const open = () => [...document.querySelectorAll('#page .open')].map(({ id }) => id);
  const heading = document.querySelector('#b [data-control]')!;

  expect(open()).toEqual(['a']);
  press('b');
  press('c');
  expect(open()).toEqual(['b', 'c']);
  expect(heading.getAttribute('aria-expanded')).toBe('true');
  // The heading is no button, so the service itself has to turn Enter into a press.
  heading.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(open()).toEqual(['c']);
  expect(document.querySelector('#b [data-content]')!.hasAttribute('inert')).toBe(true);
  expect(document.querySelector('#elsewhere [role]')).toBeNull();
});
