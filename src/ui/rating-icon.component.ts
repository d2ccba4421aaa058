import { Component, computed, input } from '@angular/core';
import { MarkupComponent } from './markup/markup.component';

/** By class. Each look at the page's styles takes time, and a list has many icons. */
const signs = new Map<string, boolean>();

/** A font's sign goes by a class, and shows where the organisation's style sheets bring the font. */
function isSign({ className }: Element): boolean {
  const known = signs.get(className);
  if (known !== undefined) return known;
  const probe = document.createElement('i');
  probe.className = className;
  document.body.append(probe);
  const { content } = getComputedStyle(probe, '::before');
  probe.remove();
  const isThere = !['', 'none', 'normal'].includes(content);
  signs.set(className, isThere);
  // Its style sheet may be on the way.
  if (!isThere) setTimeout(() => signs.delete(className), 1000);
  return isThere;
}

/** Whether the markup of an icon leaves something to see. */
function isVisible(markup: string): boolean {
  if (!markup) return false;
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  const isDrawn = body.textContent.trim() !== '' || body.querySelector('img, svg') !== null;
  return isDrawn || [...body.querySelectorAll('[class]')].some(isSign);
}

/** One star, face or thumb of a rating: `<app-rating-icon shape="Smiley" [place]="2" [of]="3" [lit]="true" />` */
@Component({
  selector: 'app-rating-icon',
  imports: [MarkupComponent],
  template: `
    @if (hasPicture()) {
      <app-markup [text]="code()" [isIcon]="true" />
    } @else {
      <svg viewBox="0 0 24 24" aria-hidden="true">
        @switch (shape()) {
          @case ('Smiley') {
            <circle cx="12" cy="12" r="9.5" />
            <path class="face" d="M9 9.5h0M15 9.5h0" />
            <path class="face" [attr.d]="mouth()" />
          }
          @case ('Thumbs') {
            <path
              [attr.transform]="place() === 0 ? 'rotate(180 12 12)' : null"
              d="M4 11h4v10H4zM8 11l4-8c2 0 3 1 3 3l-1 4h5a2 2 0 0 1 2 2.4l-1.4 7A2 2 0 0 1 17.600 21H8z"
            />
          }
          @default {
            <path
              d="M12 2.500l3 6.300 6.800.9-5 4.800 1.300 6.800L12 18l-6.100 3.300 1.300-6.800-5-4.800 6.800-.9z"
            />
          }
        }
      </svg>
    }
  `,
  styles: `
    :host {
      display: inline-grid;
      place-items: center;
      width: var(--rating-icon, 30px);
    }
    app-markup {
      overflow: hidden;
      max-width: 100%;
      text-align: center;
      /* Whatever its classes mean elsewhere, it stays here. */
      contain: layout;
    }
    :host(:not(.lit)) app-markup {
      filter: grayscale(1);
      opacity: 0.55;
    }
    svg {
      width: 100%;
      fill: var(--card);
      stroke: #8b93a5;
      stroke-width: 1.5;
      stroke-linecap: round;
      stroke-linejoin: round;
    }
    .face {
      fill: none;
      stroke-width: 2;
    }
    :host(.lit) svg {
      fill: var(--brand);
      stroke: var(--brand);
    }
    :host(.lit) .face {
      stroke: var(--on-brand);
    }
  `,
  host: { '[class.lit]': 'lit()' },
})
export class RatingIconComponent {
  /** "Smiley", "Thumbs"; anything else is a star. */
  readonly shape = input<string | null>('');
  /** The organisation's own icon, as markup. */
  readonly code = input<string | null | undefined>('');
  readonly place = input(0);
  readonly of = input(1);
  readonly lit = input(false);

  protected readonly hasPicture = computed(() => isVisible(this.code() ?? ''));
  /** From sad to glad. */
  protected readonly mouth = computed(() => {
    const mood = (this.place() / Math.max(this.of() - 1, 1)) * 8 - 4;
    return `M8 ${15 - mood / 2}Q12 ${15 + mood} 16 ${15 - mood / 2}`;
  });
}

/** Stars light up to the one that counts, faces and thumbs one by one. */
export const isLit = (shape: string, place: number, counts: number): boolean =>
  ['Thumbs', 'Smiley'].includes(shape) ? place === counts : place <= counts;
