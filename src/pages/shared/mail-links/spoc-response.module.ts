/*
 * Sends the answer held in a review reminder's link to the server as soon as the page is entered.
 * `reviewAnswerOf` checks and decodes both parameters, and `isDone` turns the server's reply into
 * the outcome that `app-mail-link` shows.
 */
import { Component, inject, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageKeys } from '@/logging/tables/page-keys';
import { isDone, reviewAnswerOf } from './link-parts';
import { SpocResponseService } from './mail-link-services';
import { MailLinkComponent } from './mail-link.component';

/** Takes the answer of somebody who was asked whether their content wants a review. */
@Component({
  selector: 'app-spocresponse',
  imports: [MailLinkComponent],
  template: `<app-mail-link heading="SMERESPONSE" text="RESPONSESUBMITTED" [of]="response" />`,
})
export class SpocResponseComponent extends BaseComponent {
  private readonly service = inject(SpocResponseService);
  protected readonly response = onPageEnter(
    { key: PageKeys.PG_ADMIN_SPOCREVIEW_RESPONSE },
    async (params) => {
      const reminder = params.get('ReviewReminderID');
      const answer = reviewAnswerOf(params.get('StakeholderResponse'), reminder);
      // A damaged link is refused here without asking the server.
      if (!answer) return false;
      const DomainID = this._base._appSessionObject.domainId;
      // With a response of 0 and reminder 51, the body holds the domain's id, ReviewReminderIDs
      // "51", the action and "No Change is Required".
      const said = await this.service.Responsefromstakeholder({ DomainID, ...answer });
      // INVALID_LINK gives `false`, a refusal; any reply other than the expected word throws, so
      // it can't pass for success.
      return isDone(said, 'REMINDERRESPONSE');
    },
  );
}

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: SpocResponseComponent }])],
  providers: [SpocResponseService],
})
export class SpocresponseModule {}
