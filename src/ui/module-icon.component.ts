/*
 * Turns a module's name into the outline of its icon. The name is reduced to plain small letters,
 * led through `others` if it is a second name for a module, and looked up in `shapes`; the
 * template draws the resulting path. A name without a shape gets the general one.
 */
import { Component, computed, input } from '@angular/core';

/**
 * Path data for the template's 24 by 24 view box. A key may hold only the letters a to z in lower
 * case, since names lose everything else before the lookup. `module` has to stay: it is the
 * fallback.
 */
const shapes: Record<string, string> = {
  home: 'M4 11l8-7 8 7v9h-5v-6H9v6H4z',
  elearn: 'M4 5h6a2 2 0 0 1 2 2v13a2 2 0 0 0-2-2H4zM20 5h-6a2 2 0 0 0-2 2v13a2 2 0 0 1 2-2h6z',
  learningpath:
    'M8 19h7a3.5 3.5 0 0 0 0-7H9a3.5 3.5 0 0 1 0-7h7M6 21a2 2 0 1 0 0-4 2 2 0 0 0 0 4zM18 7a2 2 0 1 0 0-4 2 2 0 0 0 0 4z',
  assess: 'M7 4h10v16H7zM10 2.5h4v3h-4zM10 12l1.5 1.5L14.5 10M10 17h4',
  classroom: 'M4 6h16v14H4zM4 10h16M8 3v4M16 3v4M8 14h3M13 14h3',
  catalogue: 'M4 4h7v7H4zM13 4h7v7h-7zM4 13h7v7H4zM13 13h7v7h-7z',
  library: 'M5 4v16M9 4v16M13 5l5 15M5 4h4M5 20h4',
  faq: 'M9.5 9.5a2.5 2.5 0 1 1 3.6 2.2c-.8.4-1.1.9-1.1 1.8M12 17h0M21 12a9 9 0 1 1-18 0 9 9 0 0 1 18 0z',
  forum: 'M4 5h12v9H9l-4 3v-3H4zM19 9h1v9h-1v3l-4-3H9',
  report: 'M5 20V10M12 20V4M19 20v-7M3 20h18',
  feedback: 'M12 4l2.4 5 5.6.7-4.1 3.8 1.1 5.5-5-2.8L7 19l1.1-5.5L4 9.7 9.6 9z',
  accomplishments:
    'M8 4h8v6a4 4 0 0 1-8 0zM8 6H4c0 3 1.5 5 4 5M16 6h4c0 3-1.5 5-4 5M12 14v4M8 20h8',
  qrcodescanner: 'M4 4h6v6H4zM14 4h6v6h-6zM4 14h6v6H4zM14 14h2v2h-2zM20 14v2M14 20h2M19 19h1v1h-1z',
  support:
    'M4 13v-1a8 8 0 0 1 16 0v1M4 13h3v5H5a1 1 0 0 1-1-1zM20 13h-3v5h2a1 1 0 0 0 1-1zM19 18c0 2-2 3-5 3',
  profile: 'M12 12a4 4 0 1 0 0-8 4 4 0 0 0 0 8zM4 21c0-4 3-6 8-6s8 2 8 6',
  download: 'M12 4v11M7 11l5 5 5-5M4 20h16',
  contact: 'M4 6h16v12H4zM4 7l8 6 8-6',
  shoppingcart: 'M3 4h3l2 11h10l2-8H7M10 20h0M17 20h0',
  picture: 'M4 8h4l2-3h4l2 3h4v11H4zM12 16a3 3 0 1 0 0-6 3 3 0 0 0 0 6z',
  search: 'M11 18a7 7 0 1 0 0-14 7 7 0 0 0 0 14zM20 20l-4-4',
  settings: 'M4 7h10M18 7h2M4 17h2M10 17h10M16 5v4M8 15v4',
  logout: 'M14 4h5v16h-5M4 12h11M11 8l4 4-4 4',
  module: 'M12 3l8 4.5v9L12 21l-8-4.5v-9zM4 7.5l8 4.5 8-4.5M12 12v9',
};

/**
 * Each value has to be a key of `shapes`. The lookup takes one step only, so a name that led to
 * another entry here would end at the fallback.
 */
const others: Record<string, string> = {
  index: 'home',
  dashboard: 'home',
  classroomtraining: 'classroom',
  instructorledtraining: 'classroom',
  assessment: 'assess',
  userreport: 'report',
  ams: 'assess',
  tms: 'classroom',
  kms: 'library',
  lms: 'elearn',
  lp: 'learningpath',
};

/** The sign of one of the app's modules, by the name that the server or a page gives it. */
@Component({
  selector: 'app-module-icon',
  template: `<svg class="line" viewBox="0 0 24 24" aria-hidden="true">
    <path [attr.d]="shape()" />
  </svg>`,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
    }
  `,
})
export class ModuleIconComponent {
  readonly name = input.required<string>();
  readonly shape = computed(() => {
    // Lower case comes first, or the pattern would strip the capitals as well.
    // "Breadcrumb_Learning-Path" loses its prefix and the hyphen and becomes "learningpath"; the
    // prefix counts only at the start.
    const name = this.name()
      .toLowerCase()
      .replace(/^breadcrumb_|[^a-z]/g, '');
    // "LMS" arrives as "lms", leads to "elearn" and gets that shape. "faq" has no entry in
    // `others` and is looked up as it is. A name of digits alone is empty by now and gets the
    // shape of `module`.
    return shapes[others[name] ?? name] ?? shapes['module'];
  });
}
