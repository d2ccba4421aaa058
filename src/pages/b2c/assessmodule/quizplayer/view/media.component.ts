/*
 * Turns an address into a picture, a sound, a film or the frame of an outside player, and tells
 * the parent when playing is over. The address is first sorted into a kind, and the template
 * chooses the element by that kind. Kinds whose end cannot be heard here report it right after the
 * first render, so a parent that waits for the end is not held up.
 */
import {
  afterNextRender,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { TranslatePipe } from '@ngx-translate/core';
import { mediaOf, pictureName } from './media';

/** The picture, sound or film that belongs to a question or to an option. */
@Component({
  selector: 'app-quiz-media',
  imports: [TranslatePipe],
  template: `
    @if (media(); as media) {
      @switch (media.kind) {
        @case ('picture') {
          <img [src]="media.address" [alt]="pictureText() || ('PICTURE' | translate)" />
        }
        @case ('sound') {
          <audio
            controls
            controlsList="nodownload"
            [src]="media.address"
            [attr.aria-label]="'SOUND' | translate"
            (ended)="ended.emit()"
            (error)="fail()"
          ></audio>
        }
        @case ('film') {
          <video
            controls
            controlsList="nodownload"
            playsinline
            [src]="media.address"
            [attr.aria-label]="'FILM' | translate"
            (ended)="ended.emit()"
            (error)="fail()"
          ></video>
        }
        @default {
          <iframe
            #frame
            allow="autoplay; encrypted-media; fullscreen"
            [src]="player()"
            [title]="'FILM' | translate"
          ></iframe>
        }
      }
      @if (hasFailed()) {
        <p class="small quiet" role="status">{{ 'MEDIA_NOT_PLAYED' | translate }}</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host(:empty) {
      display: none;
    }
    img,
    video,
    iframe {
      display: block;
      max-width: 100%;
      max-height: var(--media-height, min(50dvh, 420px));
      border: 0;
      border-radius: var(--radius-s);
    }
    iframe,
    video {
      width: min(100%, 640px);
      aspect-ratio: 16 / 9;
      background: var(--ink);
    }
    audio {
      display: block;
      width: 100%;
    }
  `,
})
export class QuizMediaComponent {
  private readonly sanitizer = inject(DomSanitizer);

  readonly address = input.required<string | null | undefined>();
  /** Begins by itself, where it is a film of an outside player. */
  readonly plays = input(false);
  /** Played to the end, or nothing that could be. */
  readonly ended = output();

  /**
   * Null when the address leads to nothing that can be shown. The template then leaves the host
   * empty, and the style for an empty host takes it out of the layout.
   */
  protected readonly media = computed(() => mediaOf(this.address()));
  /**
   * Computed only when the picture branch reads it, where the media is known to exist; the same
   * holds for the player address in the frame branch.
   */
  protected readonly pictureText = computed(() => pictureName(this.media()!.address));
  /** `mediaOf` knows the two hosts that a frame may show. */
  protected readonly player = computed(() =>
    this.sanitizer.bypassSecurityTrustResourceUrl(this.media()!.address),
  );
  protected readonly hasFailed = signal(false);
  /**
   * Only the branch for Vimeo and YouTube draws a frame, so this is undefined for the other kinds.
   */
  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  constructor() {
    afterNextRender(() => {
      // Pictures, outside players and a missing address have no ended event in this template, so
      // they count as finished at once. This runs once per component, not again for a new address.
      if (!['sound', 'film'].includes(this.media()?.kind ?? '')) this.ended.emit();
      const frame = this.frame()?.nativeElement;
      // Only Vimeo is started from here; a YouTube frame is left as it is even when it is asked to
      // play.
      if (frame && this.plays() && this.media()!.kind === 'vimeo') void this.playVimeo(frame);
    });
  }

  protected fail(): void {
    this.hasFailed.set(true);
    // A sound or film that cannot be loaded will never reach its end, so the failure has to stand
    // for it.
    this.ended.emit();
  }

  private async playVimeo(frame: HTMLIFrameElement): Promise<void> {
    try {
      // Loaded on demand, so the player library is fetched only when a Vimeo film is to start by
      // itself.
      const { default: Player } = await import('@vimeo/player');
      // The promise is rejected when the browser refuses to play without a press. The catch takes
      // that as well as a failed import, which is why the caller need not wait for the result.
      await new Player(frame).play();
    } catch {
      // The learner starts it by hand.
    }
  }
}
