/*
 * Shows one testimonial, cut to four lines, with a button that appears only if the text is longer
 * than that. Whether it is too long is measured on the rendered element, as the width decides how
 * many lines a text takes. The measurement sets isLong, which brings in the button, and the button
 * switches isReadMore, which takes the cut away.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import { FaceComponent } from '@/ui/face.component';
import type { Testimonial } from '@/pages/b2c/consumerservices/public-calls.exports';

/** What a learner says. A long text shows whole only when asked for. */
@Component({
  selector: 'app-testimonial',
  imports: [FaceComponent, TranslatePipe],
  template: `
    <blockquote #words [class.cut]="!isReadMore()" dir="auto">{{ said().Description }}</blockquote>
    @if (isLong()) {
      <button type="button" class="btn plain" (click)="isReadMore.set(!isReadMore())">
        {{ (isReadMore() ? 'READ_LESS' : 'READ_MORE') | translate }}
      </button>
    }
    <p class="row">
      <app-face [name]="said().full_name ?? ''" [picture]="picture()" />
      <bdi>{{ said().full_name }}</bdi>
    </p>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-rows: 1fr auto;
      align-content: start;
      justify-items: start;
      gap: var(--gap-s);
      height: 100%;
      padding: var(--gap-l);
    }
    blockquote {
      margin: 0;
      white-space: pre-line;
      overflow-wrap: anywhere;
    }
    .cut {
      display: -webkit-box;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 4;
      overflow: hidden;
    }
    .btn {
      padding-inline: 0;
    }
    .row {
      margin-block-start: auto;
      font-weight: 600;
    }
  `,
  host: { class: 'card' },
})
export class TestimonialComponent {
  private readonly common = inject(CommonService);
  readonly said = input.required<Testimonial>();

  protected readonly picture = computed(() => {
    const { ProfilePhoto } = this.said();
    return ProfilePhoto ? this.common.getProcessedUrl(this.common.domainUrl, ProfilePhoto) : '';
  });
  protected readonly isReadMore = signal(false);
  protected readonly isLong = signal(false);
  private readonly words = viewChild.required<ElementRef<HTMLElement>>('words');

  constructor() {
    afterRenderEffect({
      read: () => {
        // Read only to make the effect depend on it: a new testimonial is measured again.
        this.said();
        const { scrollHeight, clientHeight } = this.words().nativeElement;
        // While cut, scrollHeight still counts the hidden lines: 168 against a clientHeight of 96
        // is long, whereas 97 against 96 is not, which leaves one pixel for rounding. An opened
        // text has no hidden lines, so measuring it would set isLong to false and remove the
        // button that closes it.
        if (!this.isReadMore()) this.isLong.set(scrollHeight > clientHeight + 1);
      },
    });
  }
}
