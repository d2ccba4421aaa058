/*
 * Draws the icons of the notes as inline SVG and wraps them in buttons. A name picks its path
 * data, icon builds the drawing from it, and iconButton adds the words that the drawing lacks.
 */
import { make, type Options } from './elements';

/**
 * Coordinates fit the 24 by 24 box that icon sets. The keys make up IconName, so a new entry here
 * is at once a valid name.
 */
const paths = {
  play: 'M8 5v14l11-7z',
  pause: 'M8 5v14M16 5v14',
  sound: 'M4 9v6h4l5 4V5L8 9zM16.5 9a4 4 0 0 1 0 6',
  silence: 'M4 9v6h4l5 4V5L8 9zM17 9.5l4 5M21 9.5l-4 5',
  fullScreen: 'M4 9V4h5M20 9V4h-5M4 15v5h5M20 15v5h-5',
  desktop: 'M3 4h18v12H3zM12 16v4M8 20h8',
  mobile_V: 'M8 2.5h8v19H8zM11 18.5h2',
  mobile_H: 'M2.5 8h19v8h-19zM18.5 11v2',
  tablet_V: 'M5 2.5h14v19H5zM11 18.5h2',
  tablet_H: 'M2.5 5h19v14h-19zM18.5 11v2',
  notes: 'M5 4h14v12l-4 4H5zM8.5 9h7M8.5 13h4',
  bookmark: 'M7 4h10v16l-5-4-5 4z',
  edit: 'M4 20l1-4L16 5l3 3L8 19z',
  delete: 'M5 7h14M9 7V4h6v3M7 7l1 13h8l1-13',
  person: 'M12 12a4 4 0 1 0 0-8 4 4 0 0 0 0 8M4.5 20a7.5 7.5 0 0 1 15 0',
  attachment:
    'M20 11l-8.5 8.5a5 5 0 0 1-7-7L13 4a3.4 3.4 0 0 1 5 5l-8.5 8.5a1.7 1.7 0 0 1-2.5-2.5l8-8',
  check: 'M5 12.5l4.5 4.5L19 7.5',
  filter: 'M4 6h16M7 12h10M10 18h4',
  more: 'M5 12h.01M12 12h.01M19 12h.01',
  send: 'M4 12l16-8-6 16-3-7z',
};
export type IconName = keyof typeof paths;

/**
 * SVG elements need their namespace; a plain createElement would make unknown HTML elements that
 * draw nothing. The drawing is hidden from screen readers, which read the button's label instead.
 */
export function icon(name: IconName): SVGElement {
  const namespace = 'http://www.w3.org/2000/svg';
  const svg = document.createElementNS(namespace, 'svg');
  svg.setAttribute('viewBox', '0 0 24 24');
  svg.setAttribute('aria-hidden', 'true');
  svg.classList.add('line');
  const path = document.createElementNS(namespace, 'path');
  path.setAttribute('d', paths[name]);
  svg.append(path);
  return svg;
}

/** A button that shows an icon and says in words what it does. */
export const iconButton = (
  name: IconName,
  title: string,
  options: Options<HTMLButtonElement> = {},
): HTMLButtonElement =>
  make(
    'button',
    { type: 'button', className: 'icon', title, ariaLabel: title, ...options },
    icon(name),
  );
