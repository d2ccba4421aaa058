import { NgModule } from '@angular/core';
import { type Route, RouterModule } from '@angular/router';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';
import { ConversationComponent, conversationKinds } from './conversation.component';
import { SupportService } from './support-service';
import { SupportComponent } from './support.component';

const conversation = (path: keyof typeof conversationKinds, title: string): Route => {
  const kind = conversationKinds[path];
  return {
    path: `${path}/:${kind.param}`,
    component: ConversationComponent,
    data: { breadcrumb: title, title, kind },
  };
};

/** The help desk: ask for help, and read the answers. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [
          {
            path: '',
            component: SupportComponent,
            data: { breadcrumb: 'Support', title: 'Support' },
            children: [
              conversation('ticketdetails', 'Ticketdetails'),
              conversation('reopenticketdetails', 'ReopenTicket'),
              conversation('closedticketdetails', 'ReopenTicket'),
            ],
          },
        ],
      },
    ]),
  ],
  providers: [SupportService],
})
export class SupportModule {}
