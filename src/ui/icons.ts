/** The lines of each icon, drawn on 24 by 24. */
const lines = {
  add: 'M12 5v14M5 12h14',
  back: 'M15 5l-7 7 7 7',
  bell: 'M6 9a6 6 0 0 1 12 0c0 6 2 7 2 7H4s2-1 2-7M10 20a2 2 0 0 0 4 0',
  calendar: 'M4 6h16v14H4zM4 10h16M8 3v4M16 3v4',
  certificate: 'M4 4h16v11H4zM8 8h8M8 11h4M15 15v6l2-1.5 2 1.500v-6',
  chat: 'M4 5h16v11H10l-5 4v-4H4z',
  check: 'M5 12l5 5L20 7',
  clock: 'M21 12a9 9 0 1 1-18 0 9 9 0 0 1 18 0zM12 7v5l3 3',
  close: 'M6 6l12 12M18 6 6 18',
  document: 'M7 3h7l4 4v14H7zM14 3v4h4M10 12h5M10 16h5',
  down: 'M7 10l5 5 5-5',
  download: 'M12 4v11M7 11l5 5 5-5M4 20h16',
  edit: 'M4 20l1-5L16 4l4 4L9 19zM14 6l4 4',
  eye: 'M2 12s4-7 10-7 10 7 10 7-4 7-10 7S2 12 2 12zM12 15a3 3 0 1 0 0-6 3 3 0 0 0 0 6z',
  filter: 'M4 7h16M7 12h10M10 17h4',
  hide: 'M2 12s4-7 10-7 10 7 10 7-4 7-10 7S2 12 2 12zM12 15a3 3 0 1 0 0-6 3 3 0 0 0 0 6zM4 4l16 16',
  info: 'M21 12a9 9 0 1 1-18 0 9 9 0 0 1 18 0zM12 11v5M12 8h0',
  link: 'M14 4h6v6M20 4l-9 9M18 14v6H4V6h6',
  lock: 'M6 11h12v9H6zM8.5 11V8a3.5 3.5 0 0 1 7 0v3',
  mail: 'M4 6h16v12H4zM4 7l8 6 8-6',
  menu: 'M4 7h16M4 12h16M4 17h16',
  more: 'M5 12h1M11.5 12h1M18 12h1',
  next: 'M9 5l7 7-7 7',
  pause: 'M9 5v14M15 5v14',
  people:
    'M9 11a3.5 3.5 0 1 0 0-7 3.5 3.5 0 0 0 0 7zM2.5 20c0-3.5 2.5-5.5 6.5-5.500s6.5 2 6.5 5.500M15.5 4.300a3.5 3.5 0 0 1 0 6.400M18 14.800c2.2.7 3.5 2.5 3.5 5.2',
  person: 'M12 12a4 4 0 1 0 0-8 4 4 0 0 0 0 8zM4 21c0-4 3-6 8-6s8 2 8 6',
  picture: 'M4 5h16v14H4zM4 16l5-5 4 4 3-3 4 4M15.5 9h0',
  pin: 'M12 21s7-6 7-11.500a7 7 0 0 0-14 0C5 15 12 21 12 21zM12 12a2.5 2.5 0 1 0 0-5 2.5 2.5 0 0 0 0 5z',
  play: 'M8 5v14l11-7z',
  print: 'M7 8V3h10v5M7 17H4V8h16v9h-3M7 14h10v7H7z',
  refresh: 'M20 12a8 8 0 1 1-2.6-5.9M20 4v4.500h-4.5',
  remove: 'M4 7h16M9 7V4h6v3M6 7l1 13h10l1-13M10 11v5M14 11v5',
  search: 'M11 18a7 7 0 1 0 0-14 7 7 0 0 0 0 14zM20 20l-4-4',
  share:
    'M7 14.500a2.5 2.5 0 1 0 0-5 2.5 2.5 0 0 0 0 5zM17 8a2.5 2.5 0 1 0 0-5 2.5 2.5 0 0 0 0 5zM17 21a2.5 2.5 0 1 0 0-5 2.5 2.5 0 0 0 0 5zM9.2 10.800l5.6-4M9.2 13.200l5.6 4',
  star: 'M12 3.500l2.6 5.4 5.9.8-4.3 4.1 1.1 5.8-5.3-2.9-5.3 2.9 1.1-5.8-4.3-4.1 5.9-.8z',
  up: 'M7 14l5-5 5 5',
  upload: 'M12 16V5M7 9l5-5 5 5M4 20h16',
  warning: 'M12 4 2.5 20h19zM12 10v4M12 17h0',
} as const;

/**
 * Taken from the keys of `lines`, so a new entry there is a valid name at once, while renaming or
 * removing one makes typed uses of the old name fail to compile, those in `turning` included.
 */
export type IconName = keyof typeof lines;
/**
 * The same object under a wider type: each value reads as a plain string, and a lookup by
 * `IconName` can't be undefined. `IconComponent` puts the value into the `d` of a single path, so
 * a whole drawing must fit in one string, with a new M wherever the pen is lifted. In `add`, 'M12
 * 5v14' runs from 12,5 down to 12,19, and 'M5 12h14' from 5,12 across to 19,12. Readonly holds for
 * the compiler only; nothing freezes the object.
 */
export const icons: Readonly<Record<IconName, string>> = lines;

/** They point along the line of reading, and turn with it. */
export const turning: ReadonlySet<IconName> = new Set<IconName>(['back', 'next', 'link']);
