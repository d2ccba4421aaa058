import { plainText } from '@/wire/html-text';
import { Component, effect, ElementRef, inject, input, ViewEncapsulation } from '@angular/core';

type Clean = (markup: string, isIcon: boolean) => Node;
let clean: Clean | undefined;

/** Comes with the first text that needs it, and is then at hand. */
const loadCleaner = (): Promise<Clean> =>
  import('./clean-markup').then(
    ({ cleanMarkup }) => (clean = cleanMarkup),
    () => asText,
  );

/** Without the cleaner, as on a lost connection, the words still show. */
const asText: Clean = (markup) => new Text(plainText(markup));

/**
 * Shows what authors wrote in the LMS as they meant it; nothing in it runs:
 * `<app-markup [text]="course.description" />`
 */
@Component({
  selector: 'app-markup',
  template: '',
  styles: `
    app-markup {
      display: block;
      overflow: auto hidden;
      overflow-wrap: anywhere;

      /* Between the page's own texts it stands in line with them; a list stays beside its numbers. */
      &:not(:has(ul, ol)) {
        text-align: -webkit-match-parent;
        text-align: match-parent;
      }

      :where(ul, ol) {
        margin: revert;
        padding: revert;
        list-style: revert;
      }

      > * + * {
        margin-block-start: 0.6em;
      }

      :is(h1, h2, h3) {
        font-size: var(--text-l);
        line-height: 1.3;
      }

      img {
        height: auto;
      }

      svg {
        width: 100%;
        height: auto;
      }

      :is(td, th) {
        padding: 4px 8px;
      }

      > * + :is(h1, h2, h3) {
        margin-block-start: 1.2em;
      }

      details {
        border-block-end: 1px solid var(--line);

        + details {
          margin-block-start: 0;
        }

        > * + * {
          margin-block: 0.6em;
        }
      }

      summary {
        padding-block: 12px;
        font-weight: 600;
        cursor: pointer;

        > * {
          display: inline;
          font-size: inherit;
        }
      }
    }
  `,
  // The author's elements are not the template's own; the styles keep to this control by its name.
  encapsulation: ViewEncapsulation.None,
  // Authors may write in another language than the page's.
  host: { dir: 'auto' },
})
export class MarkupComponent {
  readonly text = input.required<string | null | undefined>();
  /** May be a drawing or a font's sign. Whoever shows it keeps it in its place. */
  readonly isIcon = input(false);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      const text = this.text() ?? '';
      const show = (clean: Clean) => element.replaceChildren(clean(text, this.isIcon()));
      if (!/[<&]/.test(text)) return element.replaceChildren(text);
      if (clean) return show(clean);
      let isWanted = true;
      onCleanup(() => (isWanted = false));
      void loadCleaner().then((loaded) => isWanted && show(loaded));
    });
  }
}
