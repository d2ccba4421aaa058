/*
 * Lays slides out in a scrolling strip and derives its controls from where the strip stands. The
 * scroll position is the source of truth: buttons, dots and the timer only ask the strip to
 * scroll, and the scroll events that follow make measure work out the current position and the
 * number of positions. A new list of slides and a resized window lead to a measurement, too.
 * Arrows, dots, the tab stop and the automatic change all depend on there being more than one
 * position.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  contentChild,
  effect,
  type ElementRef,
  input,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconButtonComponent } from './icon-button.component';
import { IconComponent } from './icon.component';

/**
 * Slides beside each other, to be swiped, scrolled or stepped through.
 * `<app-carousel label="News" [slides]="news()"><ng-template let-item>...</ng-template></app-carousel>`
 * How many show at once and the space between them are the page's style: `--slides`, `--slide-gap`; so
 * is where the arrows stand, `--arrows-at`.
 */
@Component({
  selector: 'app-carousel',
  imports: [IconButtonComponent, IconComponent, NgTemplateOutlet, TranslatePipe],
  template: `
    <div
      #strip
      class="strip"
      role="group"
      aria-roledescription="carousel"
      [attr.aria-label]="label()"
      [attr.tabindex]="keyboard() && pages() > 1 ? 0 : null"
      (scroll)="measure()"
    >
      @for (slide of slides(); track $index) {
        <div class="slide">
          <ng-container
            *ngTemplateOutlet="template(); context: { $implicit: slide, index: $index }"
          />
        </div>
      }
    </div>
    @if (pages() > 1) {
      @if (arrows()) {
        <button
          appIcon="back"
          class="card back"
          [attr.aria-label]="'PREVIOUS' | translate"
          [disabled]="current() === 0"
          (click)="show(current() - 1)"
        ></button>
        <button
          appIcon="next"
          class="card on"
          [attr.aria-label]="'NEXT' | translate"
          [disabled]="current() === pages() - 1"
          (click)="show(current() + 1)"
        ></button>
      }
      @if (dots()) {
        <div class="dots">
          @if (moves()) {
            <button
              type="button"
              class="pause"
              [attr.aria-label]="(paused() ? 'ROTATION_START' : 'ROTATION_STOP') | translate"
              (click)="paused.set(!paused())"
            >
              <app-icon [name]="paused() ? 'play' : 'pause'" />
            </button>
          }
          @for (dot of dotList(); track dot) {
            <button
              type="button"
              [attr.aria-label]="dot + 1 + ' / ' + pages()"
              [attr.aria-current]="dot === current()"
              (click)="show(dot)"
            ></button>
          }
        </div>
      }
    }
  `,
  styleUrl: './carousel.component.css',
  host: {
    '(window:resize)': 'measure()',
    '(mouseenter)': 'watched.set(true)',
    '(mouseleave)': 'watched.set(false)',
    '(focusin)': 'watched.set(true)',
    '(focusout)': 'watched.set(false)',
  },
})
export class CarouselComponent<T> {
  readonly slides = input.required<readonly T[]>();
  readonly label = input.required<string>();
  /** Milliseconds until the next slide comes by itself; 0 for never. */
  readonly autoplay = input(0);
  readonly arrows = input(false);
  readonly dots = input(false);
  /**
   * Makes the strip a tab stop, so that arrow keys can scroll it; without a second position it
   * isn't one in any case.
   */
  readonly keyboard = input(true);

  protected readonly template =
    contentChild.required<TemplateRef<{ $implicit: T; index: number }>>(TemplateRef);
  /** The slide at the start of the view, and how many slides can stand there. */
  protected readonly current = signal(0);
  /**
   * Counts the slides that can stand at the start, not all slides: five slides with three in view
   * have three positions.
   */
  protected readonly pages = signal(1);
  /**
   * Zero-based, as show expects; the template adds 1 for the label.
   */
  protected readonly dotList = computed(() => Array.from({ length: this.pages() }, (_, i) => i));
  /** Nobody is pulled away from the slide that they look at. */
  protected readonly watched = signal(false);
  /**
   * Set by the button beside the dots, and apart from the pause while somebody points at or
   * focuses the carousel: leaving it doesn't undo this one.
   */
  protected readonly paused = signal(false);
  /** Nothing moves by itself for people who want no motion. */
  protected readonly moves = computed(
    () => this.autoplay() > 0 && !matchMedia('(prefers-reduced-motion: reduce)').matches,
  );
  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');

  constructor() {
    // The bare read makes the effect run for every new list. The microtask puts the measuring off
    // until the current rendering is through and the new slides are in the document; it also keeps
    // the signals read there from becoming dependencies of this effect.
    effect(() => {
      this.slides();
      queueMicrotask(() => this.measure());
    });
    // Starts the timer anew whenever one of these conditions changes. The current slide is read
    // only inside the timer's callback, so moving on doesn't restart the interval.
    effect((onCleanup) => {
      if (!this.moves() || this.paused() || this.watched() || this.pages() < 2) return;
      // The remainder leads from the last position back to the first: with three positions, 2 is
      // followed by 0.
      const timer = setInterval(
        () => this.show((this.current() + 1) % this.pages()),
        this.autoplay(),
      );
      // Runs before the effect's next run and when the component goes; without it, timers would
      // pile up.
      onCleanup(() => clearInterval(timer));
    });
  }

  /**
   * Scrolls a slide to the start of the view. It doesn't set the current one; that follows from
   * the scroll events. An index without a slide does nothing.
   */
  show(index: number): void {
    const strip = this.strip().nativeElement;
    const [first, wanted] = [strip.children[0], strip.children[index]];
    if (!first || !wanted) return;
    // Both slides move together as the strip scrolls, so their distance is the target whatever the
    // present position. With slides of 300 and gaps of 20, index 2 gives 640, and -640 on a
    // right-to-left page, where scrollTo expects negative values.
    const left = wanted.getBoundingClientRect().left - first.getBoundingClientRect().left;
    strip.scrollTo({ left, behavior: 'smooth' });
  }

  /**
   * Turns the strip's geometry into the number of positions and the current one. The step from
   * slide to slide includes the gap; a single slide counts as wide as the view.
   */
  protected measure(): void {
    const strip = this.strip().nativeElement;
    const [first, second] = strip.children;
    if (!first) return;
    // Right-to-left pages count the scrolled way below zero.
    const step = second
      ? Math.abs(second.getBoundingClientRect().left - first.getBoundingClientRect().left)
      : strip.clientWidth;
    const rest = strip.scrollWidth - strip.clientWidth;
    // Five slides of 300 with gaps of 20 take 1580; in a view of 940 that leaves 640 to scroll,
    // and 638 / 320 rounds up to 2, so there are 3 positions. The 2 pixels absorb rounding: a rest
    // of 641 would otherwise count as a fourth.
    this.pages.set(step > 0 ? Math.ceil((rest - 2) / step) + 1 : 1);
    // The end may come before the last position's slide reaches the start. In a view of 800 the
    // rest is 780 and there are 4 positions, but 780 / 320 rounds to 2; without this check the
    // last one would never be current.
    const atEnd = rest - Math.abs(strip.scrollLeft) < 2;
    const nearest = step > 0 ? Math.round(Math.abs(strip.scrollLeft) / step) : 0;
    // Relies on the number of positions set just above, and never goes beyond the last.
    this.current.set(atEnd ? this.pages() - 1 : Math.min(nearest, this.pages() - 1));
  }
}
