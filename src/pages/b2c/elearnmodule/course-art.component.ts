/*
 * Shows a course's thumbnail through `app-art` and projects an icon for the course's kind into it.
 * Both the picture's address and the icon's path are computed from the `course` input, so they
 * follow when another record comes in.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { CommonService } from '@/appservices';
import { ArtComponent } from '@/ui/art.component';
import { courseType } from '@/wire/launch-data';
import type { CourseRecord } from '@/core/learning/courses/course-record';

const shapes: Record<string, string> = {
  VIDEOCOURSE: 'M8 5v14l11-7z',
  YOUTUBECOURSE: 'M8 5v14l11-7z',
  AUDIOCOURSE: 'M4 14v-2a8 8 0 0 1 16 0v2M4 14h3v6H4zM17 14h3v6h-3z',
  SINGLEFILECOURSE: 'M7 3h7l4 4v14H7zM14 3v4h4',
  DIRECTLINKEDCOURSE: 'M14 4h6v6M20 4l-9 9M18 14v6H4V6h6',
  MICROLEARNINGCOURSE: 'M13 3L5 14h6l-1 7 8-11h-6z',
};
const screen = 'M4 5h16v12H4zM9 21h6';

/** A course's picture, or a sign of its kind. */
@Component({
  selector: 'app-course-art',
  imports: [ArtComponent],
  template: `
    <app-art [picture]="picture()">
      <svg class="line" viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="shape()" /></svg>
    </app-art>
  `,
  styles: `
    :host {
      display: grid;
      grid-template: 100% / 100%;
    }
    svg {
      width: 30px;
      height: 30px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CourseArtComponent {
  readonly course = input.required<Pick<CourseRecord, 'type' | 'thumbnailURL'>>();
  private readonly common = inject(CommonService);

  /**
   * A kind without an entry in `shapes` gets the screen, so the path is never undefined.
   */
  protected readonly shape = computed(() => shapes[courseType(this.course().type)] ?? screen);
  /**
   * A thumbnail of '-' counts as none, just like an empty or missing one; all of them give
   * `app-art` an empty address.
   */
  protected readonly picture = computed(() => {
    const { thumbnailURL } = this.course();
    return thumbnailURL && thumbnailURL !== '-' ? this.common.getThumbnailUrl(thumbnailURL) : '';
  });
}
