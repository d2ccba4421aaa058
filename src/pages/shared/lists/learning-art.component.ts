import { Component, computed, inject, input } from '@angular/core';
import { AppSessionObject, CommonService, enAppSession } from '@/appservices';
import { withProtocol } from '@/core/navigation/web-address';
import { ArtComponent } from '@/ui/art.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { readText } from '@/wire/answers';
import { courseType } from '@/wire/launch-data';

const film = 'M8 5v14l11-7z';
const courses: Record<string, string> = {
  VIDEOCOURSE: film,
  YOUTUBECOURSE: film,
  AUDIOCOURSE: 'M4 14v-2a8 8 0 0 1 16 0v2M4 14h3v6H4zM17 14h3v6h-3z',
  SINGLEFILECOURSE: 'M7 3h7l4 4v14H7zM14 3v4h4',
  DIRECTLINKEDCOURSE: 'M14 4h6v6M20 4l-9 9M18 14v6H4V6h6',
  MICROLEARNINGCOURSE: 'M13 3L5 14h6l-1 7 8-11h-6z',
};
const screen = 'M4 5h16v12H4zM9 21h6';

/** The picture of a course, a test or a learning path, or else the sign of its kind. */
@Component({
  selector: 'app-learning-art',
  imports: [ArtComponent, ModuleIconComponent],
  template: `
    <app-art [picture]="address()">
      @if (course(); as shape) {
        <svg class="line" viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="shape" /></svg>
      } @else {
        <app-module-icon [name]="of()" />
      }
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
    app-module-icon {
      scale: 1.6;
    }
  `,
})
export class LearningArtComponent {
  /** As the server names it. */
  readonly picture = input.required<string | null | undefined>();
  /** "assess", "learningpath" or the type of a course, such as "Video Course". */
  readonly of = input.required<string>();

  private readonly common = inject(CommonService);
  private readonly session = inject(AppSessionObject);

  protected readonly course = computed(() => {
    const type = courseType(this.of());
    return type.endsWith('COURSE') ? (courses[type] ?? screen) : '';
  });
  protected readonly address = computed(() => {
    const picture = readText(this.picture());
    // The server has a stand-in of its own for a missing picture.
    if (['', '-'].includes(picture) || picture.includes('assessment_dummy')) return '';
    return this.of() === 'assess'
      ? withProtocol(picture, this.session.text(enAppSession.domainProtoCol))
      : this.common.getThumbnailUrl(picture);
  });
}
