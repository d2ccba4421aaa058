/*
 * Holds the film's address and the slides of the intro. The scroll position of the track decides
 * which slide is current: the buttons merely scroll, and slideChanged turns the position into the
 * signal from which showprevslide and isLast follow. Going on from the last slide finishes the
 * intro through StartUp.
 */
import { Component, computed, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '@/environments/environment';
import { AppState } from '../app-state';
import { StartUp } from '../start-up';

/** What a phone shows before anything else: a short film, and on the first start what the app can do. */
@Component({
  selector: 'app-phone-intro',
  imports: [TranslatePipe],
  templateUrl: './phone-intro.html',
  styleUrl: './phone-intro.css',
})
export class PhoneIntro {
  readonly animatedSplashVideo = environment.splashVideo;
  readonly slides = ['COURSES', 'PATHS', 'CLASSES', 'OFFLINE', 'ACHIEVEMENTS'];
  /** In the same order, on 120 by 120. */
  readonly drawings = [
    'M60 44c-7-6-16-8-26-8v40c10 0 19 2 26 8 7-6 16-8 26-8V36c-10 0-19 2-26 8Zm0 0v40',
    'M36 82h34a10 10 0 0 0 0-22H50a10 10 0 0 1 0-22h34M78 32l6 6-6 6M36 82h0',
    'M34 42h52v42H34zM34 54h52M46 36v10M74 36v10M50 68l7 7 13-13',
    'M60 34v34M46 56l14 14 14-14M38 74v10h44V74',
    'M60 34l8 16 18 3-13 12 3 18-16-8-16 8 3-18-13-12 18-3z',
  ];
  readonly slide = signal(0);
  readonly showprevslide = computed(() => this.slide() > 0);
  readonly isLast = computed(() => this.slide() === this.slides.length - 1);

  readonly startUp = inject(StartUp);
  readonly state = inject(AppState);
  /**
   * Undefined until the track is rendered. The methods that scroll or measure rely on it, so they
   * may run only while the slides are there.
   */
  private readonly track = viewChild<ElementRef<HTMLElement>>('track');

  /** The learner has swiped. */
  slideChanged(): void {
    const track = this.track()!.nativeElement;
    // scrollLeft is negative in right-to-left pages, hence the absolute value. At a width of 400,
    // a position of -790 gives 1.975 and so slide 2.
    this.slide.set(Math.round(Math.abs(track.scrollLeft) / track.clientWidth));
  }

  nextslide(): void {
    if (this.isLast()) void this.startUp.finish();
    else this.show(this.slide() + 1);
  }

  prevslide(): void {
    // Needs a slide above 0, as there is no child at -1; showprevslide tells when that holds.
    this.show(this.slide() - 1);
  }

  private show(slide: number): void {
    this.track()!.nativeElement.children[slide]!.scrollIntoView({ behavior: 'smooth' });
  }
}
