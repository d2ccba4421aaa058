/*
 * Works out the address of an assessment's thumbnail and hands it to app-art, with the assessment
 * icon placed inside. The address follows the input, while the protocol is read from storage once,
 * when the component is created.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { enAppSession, EncryptedStorage } from '@/appservices';
import { ArtComponent } from '@/ui/art.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { withProtocol } from './assess-rules';
import type { AssessmentRow } from './assessment-record';

/** An assessment's picture, or the sign of all of them. */
@Component({
  selector: 'app-assess-art',
  imports: [ArtComponent, ModuleIconComponent],
  template: ` <app-art [picture]="address()"><app-module-icon name="assess" /></app-art> `,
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
export class AssessArtComponent {
  readonly assessment = input.required<Pick<AssessmentRow, 'thumbnailURL'>>();
  private readonly protocol = inject(EncryptedStorage).read(enAppSession.domainProtoCol) ?? '';

  protected readonly address = computed(() => {
    const { thumbnailURL } = this.assessment();
    // The server's own stand-in for a missing picture.
    if (thumbnailURL?.includes('assessment_dummy')) return '';
    // A null or undefined thumbnail gets past the check above, because ?. makes it undefined, and
    // so reaches withProtocol() as it is.
    return withProtocol(thumbnailURL, this.protocol);
  });
}
