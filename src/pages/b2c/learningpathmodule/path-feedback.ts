import { computed, inject, Injectable } from '@angular/core';
import { BaseComponentHelper } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import type { Id } from '@/core/learning/courses/course-record';
import { readWord } from '@/wire/answers';

/** The page that a feedback form leads back to, by its part of the address. */
export type PathPage = 'masterdetails' | 'details' | 'withcoursedetails';

/** The way to the feedback forms of learning paths and of their steps. */
@Injectable()
export class PathFeedback {
  private readonly _base = inject(BaseComponentHelper);
  private readonly switches = inject(Switches);
  /** The organisation asks for feedback on learning paths. */
  readonly isAsked = computed(() =>
    this.switches.checked('chkFeedBack').some((one) => readWord(one) === 'learningpath'),
  );

  /** `moduleId` is the step's module, or the path itself. */
  loadFeedbackForm(
    back: { page: PathPage; path: Id },
    moduleId: Id,
    formId: Id,
    name: string,
  ): void {
    const { _encryptedStorage, _loggingService, _navigation } = this._base;
    void _loggingService.setEventslog('event_learningpath_feedback', 'Success', name);
    const ids = [moduleId, formId, 0].map((id) => _encryptedStorage.encrypt(String(id)));
    _navigation.navigate(['feedback', 'feedbackform', ...ids], back);
  }
}
