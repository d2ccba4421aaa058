import { ChangeDetectionStrategy, Component, inject, Injectable, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { BaseComponent, BaseService } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { withQuery } from '@/core/server/query';
import { Communication } from '@/core/server/tables/api-constant';
import { PageKeys } from '@/logging/tables/page-keys';
import { MailLinkComponent, stateOf } from './mail-link.component';

@Injectable()
export class UnsubscriptionService extends BaseService {
  unsubscribeCommunication(domainID: number, unsubscribeLink: string): Promise<string> {
    const path = withQuery(Communication.Unsubscribe, { domainID, unsubscribeLink });
    return firstValueFrom(this._baseServiceHelper._apiService.post<string>(path, ''));
  }
}

/** Spares somebody the organisation's mails from now on. */
@Component({
  selector: 'app-unsubscription',
  imports: [MailLinkComponent],
  template: `
    <app-mail-link
      heading="UNSUBSCRIPTION"
      [state]="state()"
      [text]="state() === 'done' ? 'UNSUBSCRIBESUCCESS' : 'INVALIDLINK'"
      (again)="response.again()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnsubscriptionComponent extends BaseComponent {
  private readonly service = inject(UnsubscriptionService);
  protected readonly response = onPageEnter(
    { key: PageKeys.PG_QJT_SHARED_UNSUBSCRIPTION },
    (params) =>
      this.service.unsubscribeCommunication(
        Number(this._base._appSessionObject.domainId),
        params.get('param') ?? '',
      ),
  );
  protected readonly state = () =>
    stateOf(this.response, (answer) => {
      if (answer === 'INVALID_LINK') return 'refused';
      return answer === 'USER_UNSUBSCRIBED' ? 'done' : 'failed';
    });
}

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: UnsubscriptionComponent }])],
  providers: [UnsubscriptionService],
})
export class UnsubscriptionModule {}
