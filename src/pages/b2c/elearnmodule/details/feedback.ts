/*
 * Offers the course's feedback form and leads to it. One domain setting, read once on creation,
 * switches it on; until that answer is there `isAsked` is false. `loadFeedbackForm` does not look
 * at `isAsked` itself, so the caller decides when to offer it.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { BaseComponentHelper } from '@/core/base';
import { CourseDetailsState } from './course-details-state';

/** The way to the course's feedback form, where the organisation asks for feedback on courses. */
@Injectable()
export class Feedback {
  private readonly _base = inject(BaseComponentHelper);
  private readonly state = inject(CourseDetailsState);
  private readonly translate = inject(TranslateService);
  private readonly feedbackMode = signal('');
  readonly isAsked = computed(
    () => this.feedbackMode() === 'ELEARN' && Number(this.state.course()?.FF_ID) > 0,
  );

  constructor() {
    void this._base._appSessionObject.getDomainSetting('chkFeedBack').then((switches) => {
      // Case and outer spaces don't matter: ' elearn ' counts. One matching switch is enough.
      const isOn = switches.some(
        ({ SwitchValue }) => SwitchValue?.trim().toUpperCase() === 'ELEARN',
      );
      this.feedbackMode.set(isOn ? 'ELEARN' : '');
    });
  }

  loadFeedbackForm(): void {
    const { _commonService, _encryptedStorage, _modalService, _navigation } = this._base;
    if (!_commonService.isOnLine()) {
      _modalService.error(this.translate.instant('Please check Internet'));
      return;
    }
    // Course 5 with form 12 gives 5, 12 and 0, each encrypted as text.
    const ids = [this.state.courseId, this.state.course()?.FF_ID ?? 0, 0];
    _navigation.navigate([
      'feedback',
      'feedbackform',
      ...ids.map((id) => _encryptedStorage.encrypt(String(id))),
    ]);
  }
}
