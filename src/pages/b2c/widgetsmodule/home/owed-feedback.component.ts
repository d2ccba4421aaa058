import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { OwedFeedback } from '@/core/learning/feedback/owed-feedback';
import { pageLeft } from '@/core/navigation/page-left';
import * as StoredKeys from '@/core/session/stored-keys';
import { IconComponent } from '@/ui/icon.component';

const listPage = '/feedback/feedbacklist';

/** For the home pages: leads learners to what they still have to answer, unless they come from there or have put it off. */
@Component({
  selector: 'app-owed-feedback',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (owed.rows().length > 0) {
      <button type="button" class="btn" (click)="open()">
        <app-icon name="chat" /> {{ 'FEEDBACK_OWED' | translate }}
      </button>
    }
  `,
  styles: `
    button {
      margin-block-end: var(--gap);
    }
  `,
})
export class OwedFeedbackComponent extends BaseComponent {
  /** The list can be found again from the page. */
  protected readonly owed = inject(OwedFeedback);
  private readonly isLeft = pageLeft();

  constructor() {
    super();
    void this.checkFeedback();
  }

  private async checkFeedback(): Promise<void> {
    const { _commonService, _globalErrorHandler, _navigation } = this._base;
    const isPutOff =
      localStorage.getItem(StoredKeys.feedbackList) !== null ||
      !!_navigation.getPreviousUrl()?.includes(listPage);
    try {
      await _commonService.isAppInitialized();
      const rows = await this.owed.load();
      // Whoever has gone on already is not called back.
      if (this.isLeft() || isPutOff || this.owed.rows().length === 0) return;
      _commonService.setFeedbackData(rows);
      this.open();
    } catch (error) {
      _globalErrorHandler.logError(error, 'theme', 'theme.component', 'loadPendingFeedBack');
    }
  }

  protected open(): void {
    this._base._navigation.navigate([listPage]);
  }
}
