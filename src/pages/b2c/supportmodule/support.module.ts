import { NgModule } from '@angular/core';
import { type Route, RouterModule } from '@angular/router';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';
import { ConversationComponent, conversationKinds } from './conversation.component';
import { SupportService } from './support-service';
import { SupportComponent } from './support.component';

const conversation = (path: keyof typeof conversationKinds): Route => {
  const kind = conversationKinds[path];
  return {
    path: `${path}/:${kind.param}`,
    component: ConversationComponent,
    canDeactivate: [leaveGuard],
    data: { kind },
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
            canDeactivate: [leaveGuard],
            children: [
              conversation('ticketdetails'),
              conversation('reopenticketdetails'),
              conversation('closedticketdetails'),
            ],
          },
        ],
      },
    ]),
  ],
  providers: [SupportService],
})
export class SupportModule {}
