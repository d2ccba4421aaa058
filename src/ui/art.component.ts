import { Component, input, signal } from '@angular/core';

/**
 * The picture of something that learners choose, as large as its place. What stands inside shows when
 * there is none, or when it doesn't come:
 * `<app-art [picture]="address"><app-module-icon name="assess" /></app-art>`
 */
@Component({
  selector: 'app-art',
  template: `
    @if (picture() && picture() !== missing()) {
      <img
        class="m-widget19__pic"
        [src]="picture()"
        alt=""
        loading="lazy"
        decoding="async"
        (error)="missing.set(picture())"
      />
    } @else {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template: 100% / 100%;
      place-items: center;
      overflow: hidden;
      border-radius: var(--radius-s);
      background: linear-gradient(
        135deg,
        var(--brand-soft),
        color-mix(in oklab, var(--brand) 26%, white)
      );
      color: var(--brand-strong);
    }
    img {
      width: 100%;
      height: 100%;
      max-height: var(--art-height);
      object-fit: var(--art-fit, cover);
    }
  `,
})
export class ArtComponent {
  /** Its address; empty for none. */
  readonly picture = input.required<string>();
  /** The one that didn't come. */
  protected readonly missing = signal('');
}
