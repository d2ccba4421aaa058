/*
 * Shows a picture, or initials when there is no address or the picture fails to load. The failed
 * address itself is remembered instead of a flag, so a different address gets its own try.
 */
import { Component, computed, input, signal } from '@angular/core';

/** Somebody's picture, or their initials: `<app-face [name]="name" [picture]="address" />`. */
@Component({
  selector: 'app-face',
  template: `
    @if (picture() && picture() !== missing()) {
      <img [id]="pictureId()" [src]="picture()" alt="" (error)="missing.set(picture())" />
    } @else {
      <span aria-hidden="true">{{ initials() }}</span>
    }
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      flex: none;
      width: var(--face, 36px);
      height: var(--face, 36px);
      border-radius: 99px;
      background: var(--brand-soft);
      color: var(--brand-strong);
      font-size: calc(var(--face, 36px) * 0.39);
      font-weight: 700;
      overflow: hidden;
    }
    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
})
export class FaceComponent {
  readonly name = input.required<string>();
  /** Its address; empty for none. */
  readonly picture = input.required<string>();
  /** For style sheets that address the picture. */
  readonly pictureId = input('');
  /** A picture that did not come. */
  protected readonly missing = signal('');

  /**
   * First and last word count: 'one two three' gives 'OT', 'one' gives 'O', and a blank name gives
   * nothing. The filter drops the empty pieces that spaces at either end leave.
   */
  protected readonly initials = computed(() => {
    const words = this.name().split(/\s+/).filter(Boolean);
    const ends = words.length > 1 ? [words[0]!, words.at(-1)!] : words;
    // `Array.from` splits by code point, so a first character outside the basic plane is not cut
    // in half.
    return ends
      .map((word) => Array.from(word)[0])
      .join('')
      .toUpperCase();
  });
}
