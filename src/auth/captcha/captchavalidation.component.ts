/*
 * Draws a random text on a canvas and takes down what the person types. Both texts are kept here
 * and copied to CommonService for code outside this component, and the copies are emptied when it
 * goes. Drawing happens after the first render and at each refresh. Enter compares the two texts
 * and emits the result.
 */
import {
  afterNextRender,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { CommonService } from '@/appservices';

/**
 * 26 capitals, 26 small letters and 10 digits make 62 characters.
 */
const alphaNums = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

/**
 * Six characters that a person must type again, as a picture and, where the browser can speak, by ear.
 * The sign-in compares the two texts.
 */
@Component({
  selector: 'app-captchavalidation',
  imports: [TranslatePipe],
  template: `
    <label class="field" for="captchaInputId">{{ 'CAPTCHALABEL' | translate }}</label>
    <div class="row">
      <canvas
        #canvas
        id="captcha"
        [attr.aria-label]="(speaks ? 'CAPTCHAPICTUREORSOUND' : 'CAPTCHAPICTURE') | translate"
        role="img"
      ></canvas>
      @if (speaks) {
        <button
          type="button"
          class="icon"
          [attr.aria-label]="'CAPTCHALISTEN' | translate"
          (click)="speak()"
        >
          <svg viewBox="0 0 24 24" aria-hidden="true">
            <path
              d="M4 9.5v5h3.5L12 18.5v-13L7.5 9.5zM15.5 9a4.5 4.5 0 0 1 0 6M18 6.5a8 8 0 0 1 0 11"
            />
          </svg>
        </button>
      }
      <button
        type="button"
        class="icon"
        id="refreshButton"
        [attr.aria-label]="'CAPTCHAREFRESH' | translate"
        (click)="refreshCaptch()"
      >
        <svg viewBox="0 0 24 24" aria-hidden="true">
          <path d="M20 11a8 8 0 1 0-2.3 5.7M20 5v6h-6" />
        </svg>
      </button>
      <span class="field">
        <input
          #typed
          id="captchaInputId"
          name="captchaInput"
          autocomplete="new-password"
          autocorrect="off"
          autocapitalize="off"
          spellcheck="false"
          required
          [value]="captchaInput()"
          (input)="valuechange(typed.value)"
          (keydown)="keyDown($event)"
          (paste)="$event.preventDefault()"
          (copy)="$event.preventDefault()"
          (cut)="$event.preventDefault()"
        />
      </span>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: 6px;
    }
    canvas {
      width: 140px;
      height: var(--touch);
      object-fit: cover;
      border-radius: var(--radius-s);
      background: var(--brand-soft);
    }
    .field {
      flex: 1 1 100px;
    }
  `,
})
export class CaptchaValidationComponent {
  private readonly _commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  /** Some phones' web views can't. */
  protected readonly speaks = 'speechSynthesis' in globalThis;
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');

  readonly captcharesponse = output<'Correct' | 'Incorrect'>();
  readonly captchaInput = signal('');
  generatedCaptch = '';

  constructor() {
    // The canvas is a required query, which throws when read before the view exists, so the first
    // drawing waits for the render.
    afterNextRender(() => this.draw());
    // A captcha serves once: what was typed for this one lets nobody in after it.
    inject(DestroyRef).onDestroy(() => {
      this._commonService.generatedCaptch = this._commonService.captchaInput = '';
      // The speech queue belongs to the page and would go on reading after the component is gone.
      if (this.speaks) speechSynthesis.cancel();
    });
  }

  refreshCaptch(): void {
    // What was typed belongs to the old picture, so it is emptied here and in CommonService before
    // the new one is drawn.
    this.valuechange('');
    this.draw();
  }

  valuechange(value: string): void {
    // The signal feeds the input and validateCaptch, the service feeds readers outside; both have
    // to change together.
    this.captchaInput.set(value);
    this._commonService.captchaInput = value;
  }

  validateCaptch(): boolean {
    // Compares exactly, capitals included: "aB3dE9" typed as "ab3dE9" is wrong.
    return this.captchaInput() === this.generatedCaptch;
  }

  keyDown(event: KeyboardEvent): void {
    // Enter has the text judged, and sends nothing.
    if ([' ', 'Enter'].includes(event.key)) event.preventDefault();
    if (event.key === 'Enter') {
      // A wrong answer leaves picture and typed text as they are; a new picture comes only through
      // refreshCaptch.
      this.captcharesponse.emit(this.validateCaptch() ? 'Correct' : 'Incorrect');
    }
  }

  /** One character after the other, slowly enough to type along. */
  protected speak(): void {
    // "aB3" is read as "a", the translated phrase for a capital B, and "3", since a voice alone
    // doesn't tell capitals from small letters. The commas between them separate the characters.
    const words = Array.from(this.generatedCaptch, (letter) =>
      /[A-Z]/.test(letter) ? this.translate.instant('CAPTCHACAPITAL', { letter }) : letter,
    );
    const speech = new SpeechSynthesisUtterance(words.join(', '));
    speech.lang = document.documentElement.lang;
    speech.rate = 0.6;
    // Without this, a second click would queue another reading behind the one still running.
    speechSynthesis.cancel();
    speechSynthesis.speak(speech);
  }

  private draw(): void {
    // Math.random stays below 1, so the index runs from 0 to 61 and a character is always found.
    const pick = () => alphaNums.charAt(Math.floor(Math.random() * alphaNums.length));
    this.generatedCaptch = Array.from({ length: 6 }, pick).join('');
    // Comes before the check of the drawing context, so both copies of the text agree even where
    // no picture can be drawn.
    this._commonService.generatedCaptch = this.generatedCaptch;
    const pen = this.canvas().nativeElement.getContext('2d');
    if (!pen) return;
    // A canvas without size attributes has 300 by 150 pixels, whatever the styles make of it on
    // the page. All of it is cleared, or the new text would lie over the old one.
    pen.clearRect(0, 0, 300, 150);
    pen.font = 'italic bold 70px Courier, monospace';
    pen.fillStyle = '#000';
    // Six wide letters of another font would run over the edge.
    pen.fillText(this.generatedCaptch, 10, 100, 280);
  }
}
