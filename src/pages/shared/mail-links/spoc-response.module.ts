import { ChangeDetectionStrategy, Component, inject, Injectable, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { BaseComponent, BaseService } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { SPOCReview } from '@/core/server/tables/api-constant';
import { PageKeys } from '@/logging/tables/page-keys';
import { reviewAnswerOf } from './link-parts';
import { MailLinkComponent, stateOf } from './mail-link.component';

@Injectable()
export class SpocResponseService extends BaseService {
  Responsefromstakeholder(body: object): Promise<string> {
    const { _apiService } = this._baseServiceHelper;
    return firstValueFrom(_apiService.post<string>(SPOCReview.statusupdate, body));
  }
}

/** Takes the answer of somebody who was asked whether their content wants a review. */
@Component({
  selector: 'app-spocresponse',
  imports: [MailLinkComponent],
  template: `
    <app-mail-link
      heading="SMERESPONSE"
      [state]="state()"
      [text]="state() === 'done' ? 'RESPONSESUBMITTED' : 'INVALIDLINK'"
      (again)="response.again()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpocResponseComponent extends BaseComponent {
  private readonly service = inject(SpocResponseService);
  protected readonly response = onPageEnter(
    { key: PageKeys.PG_ADMIN_SPOCREVIEW_RESPONSE },
    async (params) => {
      const answer = reviewAnswerOf(
        params.get('StakeholderResponse'),
        params.get('ReviewReminderID'),
      );
      if (!answer) return 'invalid link';
      const DomainID = this._base._appSessionObject.domainId;
      return this.service.Responsefromstakeholder({ DomainID, ...answer });
    },
  );
  protected readonly state = () =>
    stateOf(this.response, (answer) => {
      if (answer === 'invalid link') return 'refused';
      return answer === 'REMINDERRESPONSE' ? 'done' : 'failed';
    });
}

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: SpocResponseComponent }])],
  providers: [SpocResponseService],
})
export class SpocresponseModule {}
