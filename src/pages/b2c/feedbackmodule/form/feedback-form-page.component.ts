import { Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { WayHere } from '@/core/learning/way-here';
import { onPageEnter } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import { keepsText } from '@/core/navigation/unsent-text';
import { WayBack } from '@/core/navigation/way-back';
import { LeftWords, outlivesSession } from '@/core/session/left-words';
import { Device } from '@/device/device';
import { activityLog } from '@/logging/activity-log';
import { IconComponent } from '@/ui/icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { FeedbackFormComponent } from './feedback-form.component';
import { kindOfPage, type OpenedFrom } from './opened-from';

const backTo = {
  ELEARN: 'BACK_TO_COURSES',
  LEARNINGPATH: 'BACK_TO_LEARNINGPATH',
  TRAINING: 'BACK_TO_CLASSES',
};

/** The form to which courses, learning paths and classes lead, and the way back to them. */
@Component({
  selector: 'app-feedbackform-page',
  imports: [FeedbackFormComponent, IconComponent, NoticeComponent, TranslatePipe],
  template: `
    @if (data.value(); as asked) {
      <header>
        @if (!isSent()) {
          <button type="button" class="btn plain" (click)="goBack()">
            <app-icon name="back" /> {{ backTo[asked.module] | translate }}
          </button>
        }
        <h1>{{ 'HOW_WAS_IT' | translate }}</h1>
      </header>
      <div class="card">
        @if (asked.formID && asked.FFID) {
          <app-feedbackform
            [id]="asked.formID"
            [feedbackFromID]="asked.FFID"
            [managerFeedBackID]="asked.MFFID"
            [moduleType]="asked.module"
            [(FeedbackAlreadySubmited)]="isSent"
          >
            <button type="button" class="btn main" (click)="goBack()">
              {{ backTo[asked.module] | translate }}
            </button>
          </app-feedbackform>
        } @else {
          <app-notice kind="empty" heading="NO_QUESTIONS" text="NO_QUESTIONS_TEXT" action="" />
        }
      </div>
    }
  `,
  styles: `
    :host {
      max-width: 44rem;
      margin-inline: auto;
    }
    header .btn {
      padding-inline-start: 0;
    }
    .card {
      padding: var(--gap-l);
    }
  `,
  host: { class: 'stack', '[id]': "tenancy.currentDomainTemplate || 'template5'" },
})
export class FeedbackFormPageComponent extends BaseComponent {
  private readonly log = activityLog({ section: 'FEEDBACK' });
  private readonly wayBack = inject(WayBack);
  private readonly wayHere = inject(WayHere);
  protected readonly tenancy = inject(MultiTenancy);
  protected readonly backTo = backTo;
  protected readonly isSent = signal(false);
  private readonly form = viewChild(FeedbackFormComponent);
  readonly canDeactivate = keepsText(() => this.form()?.unsent() ?? []);

  /** Whoever was signed out here comes back from the sign-in page, which says nothing of what the form is about. */
  private readonly place = `form ${location.pathname}`;
  private readonly leftKind = inject(LeftWords).take<OpenedFrom>(this.place);

  protected readonly data = onPageEnter(
    { key: PageKeys.PG_B2C_USER_FEEDBACKFORM },
    async (params) => {
      const id = (name: string) => Number(routeId(params, name)) || 0;
      this.log({ type: 'FEEDBACKFORM', action: 'GETDATA', message: 'FEEDBACKFORMDATA' });
      const module = this.leftKind ?? kindOfPage(this.wayBack.pages().at(-1));
      return { formID: id('formID'), FFID: id('ffId'), MFFID: id('mffId'), module };
    },
  );

  constructor() {
    super();
    outlivesSession(
      () => this.place,
      () => this.data.value()?.module,
    );
    const { isPhone, person } = inject(Device);
    if (!isPhone) return;
    const free = person.onBackButton(99999, () => {
      this.record();
      void this.wayBack.goBack();
    });
    inject(DestroyRef).onDestroy(free);
  }

  protected goBack(): void {
    const { _encryptedStorage, _navigation } = this._base;
    const { formID = 0, module } = this.data.value() ?? {};
    this.record();
    switch (module) {
      case 'LEARNINGPATH': {
        const { path, pathPage } = this.wayHere;
        // A time-out takes away which path has led here. The form is about the same one.
        const id = _encryptedStorage.encrypt(path || String(formID));
        return _navigation.navigate(['learningpath', pathPage, id]);
      }
      case 'TRAINING':
        return _navigation.navigate(['classroomtraining']);
      default:
        return _navigation.navigate(['elearn']);
    }
  }

  private record(): void {
    this.log({ type: 'BACK', action: 'BACK', message: 'SUCCESS', alert: 'SUCCESS' });
  }
}
