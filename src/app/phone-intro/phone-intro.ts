import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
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
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhoneIntro {
  readonly animatedSplashVideo = environment.splashVideo;
  readonly slides = ['COURSES', 'PATHS', 'CLASSES', 'OFFLINE', 'ACHIEVEMENTS'];
  readonly slide = signal(0);
  readonly showprevslide = computed(() => this.slide() > 0);
  readonly isLast = computed(() => this.slide() === this.slides.length - 1);

  readonly startUp = inject(StartUp);
  readonly state = inject(AppState);
  private readonly track = viewChild<ElementRef<HTMLElement>>('track');

  /** The learner has swiped. */
  slideChanged(): void {
    const track = this.track()!.nativeElement;
    this.slide.set(Math.round(Math.abs(track.scrollLeft) / track.clientWidth));
  }

  nextslide(): void {
    if (this.isLast()) void this.startUp.finish();
    else this.show(this.slide() + 1);
  }

  prevslide(): void {
    this.show(this.slide() - 1);
  }

  private show(slide: number): void {
    this.track()!.nativeElement.children[slide]!.scrollIntoView({ behavior: 'smooth' });
  }
}
