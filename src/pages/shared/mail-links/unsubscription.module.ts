/*
 * Unsubscribes the reader of a mail on entering the page, with no further question. The link's
 * `param` goes to the server together with the current domain, and `isDone` turns the reply into
 * the outcome that `app-mail-link` shows.
 */
import { Component, inject, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageKeys } from '@/logging/tables/page-keys';
import { isDone } from './link-parts';
import { UnsubscriptionService } from './mail-link-services';
import { MailLinkComponent } from './mail-link.component';

/** Spares somebody the organisation's mails from now on. */
@Component({
  selector: 'app-unsubscription',
  imports: [MailLinkComponent],
  template: `<app-mail-link heading="UNSUBSCRIPTION" text="UNSUBSCRIBESUCCESS" [of]="response" />`,
})
export class UnsubscriptionComponent extends BaseComponent {
  private readonly service = inject(UnsubscriptionService);
  protected readonly response = onPageEnter(
    { key: PageKeys.PG_QJT_SHARED_UNSUBSCRIPTION },
    async (params) => {
      const { domainId } = this._base._appSessionObject;
      // Passed on undecoded, unlike the ids in other mail links. A missing one is sent as an empty
      // string, and the server's reply decides.
      const link = params.get('param') ?? '';
      const said = await this.service.unsubscribeCommunication(domainId, link);
      // An unknown link gives `false`, while an unexpected reply throws and so isn't shown as a
      // refusal.
      return isDone(said, 'USER_UNSUBSCRIBED');
    },
  );
}

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: UnsubscriptionComponent }])],
  providers: [UnsubscriptionService],
})
export class UnsubscriptionModule {}
