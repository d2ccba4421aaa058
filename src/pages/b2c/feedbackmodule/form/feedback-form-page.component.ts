/*
 * Shows the feedback form that the route's ids name and leads back to the course list or the
 * learning path. The loader handed to `onPageEnter` turns the route into an `asked` record, and
 * the template draws nothing until that is there. The `path` query parameter decides twice: in the
 * loader, for the label and the form's module type, and in `goBack`, for the target. `isSent` is
 * shared with the form by two-way binding, so the header's back button goes once the form reports
 * its answers as sent.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import { WayBack } from '@/core/navigation/way-back';
import { Device } from '@/device/device';
import { activityLog } from '@/logging/activity-log';
import { IconComponent } from '@/ui/icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { FeedbackFormComponent } from './feedback-form.component';

/**
 * The keys are also the type of `module` below, and the template looks the label up by that value.
 * A further kind of module needs its entry here first. The values are translation keys.
 */
const backTo = {
  ELEARN: 'BACK_TO_COURSES',
  LEARNINGPATH: 'BACK_TO_LEARNINGPATH',
};

/** The form to which courses and learning paths lead, and the way back to them. */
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
  private readonly route = inject(ActivatedRoute);
  protected readonly tenancy = inject(MultiTenancy);
  protected readonly backTo = backTo;
  protected readonly isSent = signal(false);

  /**
   * The ids are taken once on entering, whereas `query` reads the address again at each call.
   */
  protected readonly data = onPageEnter(
    { key: PageKeys.PG_B2C_USER_FEEDBACKFORM },
    async (params) => {
      // Whatever isn't a number becomes 0: "abc" gives NaN, and NaN || 0 is 0. The template takes
      // 0 in `formID` or `FFID` as missing and shows the empty notice instead of a form. `MFFID`
      // may be 0 and is passed on as it is.
      const id = (name: string) => Number(routeId(params, name)) || 0;
      this.log({ type: 'FEEDBACKFORM', action: 'GETDATA', message: 'FEEDBACKFORMDATA' });
      // An empty `path` counts like a missing one, as in `goBack`, so the label and the target
      // agree.
      const module: keyof typeof backTo = this.query('path') ? 'LEARNINGPATH' : 'ELEARN';
      return { formID: id('formID'), FFID: id('ffId'), MFFID: id('mffId'), module };
    },
  );

  constructor() {
    super();
    // `inject` works only while the component is being constructed, so both this and the
    // `DestroyRef` below belong here and not in a later handler.
    const { isPhone, person } = inject(Device);
    if (!isPhone) return;
    // The phone's own back button follows `WayBack` and not the `goBack` of this page, but it
    // leaves the same log entry.
    const free = person.onBackButton(99999, () => {
      this.record();
      void this.wayBack.goBack();
    });
    // Ends the registration with the page. Otherwise a press on a later page would still be logged
    // here and navigate.
    inject(DestroyRef).onDestroy(free);
  }

  /**
   * Without `path` this leads to ['elearn']. With it, the target is the learning path's page,
   * "details" if the address names none, and the path is encrypted before it becomes a part of the
   * route.
   */
  protected goBack(): void {
    const { _encryptedStorage, _navigation } = this._base;
    const path = this.query('path');
    this.record();
    _navigation.navigate(
      path
        ? ['learningpath', this.query('page') || 'details', _encryptedStorage.encrypt(path)]
        : ['elearn'],
    );
  }

  /** The address says which learning path has led here, and from which of its pages. */
  private query(name: 'path' | 'page'): string {
    // A missing parameter comes back as an empty string, so callers can simply test for truth.
    return this.route.snapshot.queryParamMap.get(name) ?? '';
  }

  private record(): void {
    this.log({ type: 'BACK', action: 'BACK', message: 'SUCCESS', alert: 'SUCCESS' });
  }
}
