import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { enAppSession, EncryptedStorage } from '@/appservices';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { withProtocol } from './assess-rules';
import type { AssessmentRow } from './assessment-record';

/** An assessment's picture, or the sign of all of them. */
@Component({
  selector: 'app-assess-art',
  imports: [ModuleIconComponent],
  template: `
    @if (address(); as address) {
      <img [src]="address" alt="" loading="lazy" decoding="async" />
    } @else {
      <app-module-icon name="assess" />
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
export class AssessArtComponent {
  readonly assessment = input.required<Pick<AssessmentRow, 'thumbnailURL'>>();
  private readonly protocol = inject(EncryptedStorage).read(enAppSession.domainProtoCol) ?? '';

  protected readonly address = computed(() => {
    const { thumbnailURL } = this.assessment();
    // The server's own stand-in for a missing picture.
    if (thumbnailURL?.includes('assessment_dummy')) return '';
    return withProtocol(thumbnailURL, this.protocol);
  });
}
