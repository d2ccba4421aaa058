/*
 * Shows a path's picture by its address, and hands the art component a general icon as its
 * content. The address is worked out again only when the picture changes.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { CommonService } from '@/appservices';
import { ArtComponent } from '@/ui/art.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';

/** A learning path's picture, or the sign of all of them. */
@Component({
  selector: 'app-path-art',
  imports: [ArtComponent, ModuleIconComponent],
  template: ` <app-art [picture]="address()"><app-module-icon name="learningpath" /></app-art> `,
  styles: `
    :host {
      display: grid;
      grid-template: 100% / 100%;
    }
    app-module-icon {
      scale: 1.6;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PathArtComponent {
  readonly picture = input.required<string | null | undefined>();
  private readonly common = inject(CommonService);
  protected readonly address = computed(() => {
    // Trimming comes first, so " - " counts as "-". Null, undefined, blanks and "-" all end as an
    // empty address.
    const picture = this.picture()?.trim();
    return picture && picture !== '-' ? this.common.getThumbnailUrl(picture) : '';
  });
}
