/*
 * Shows the picture of a learning path, or a common icon when the path has none. The template asks
 * for one computed address: a filled one gives the image, an empty one the icon.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { CommonService } from '@/appservices';
import { ModuleIconComponent } from '@/ui/module-icon.component';

/** A learning path's picture, or the sign of all of them. */
@Component({
  selector: 'app-path-art',
  imports: [ModuleIconComponent],
  template: `
    @if (address(); as address) {
      <img [src]="address" alt="" loading="lazy" decoding="async" />
    } @else {
      <app-module-icon name="learningpath" />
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
    app-module-icon {
      scale: 1.6;
    }
    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PathArtComponent {
  readonly picture = input.required<string | null | undefined>();
  private readonly common = inject(CommonService);
  protected readonly address = computed(() => {
    const picture = this.picture()?.trim();
    return picture && picture !== '-' ? this.common.getThumbnailUrl(picture) : '';
  });
}
