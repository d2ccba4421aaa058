/*
 * Joins the help desk's pages under one route. The conversations are children of
 * `SupportComponent`, so they appear in its outlet while it stays alive, and they share the
 * `SupportService` provided here.
 */
import { NgModule } from '@angular/core';
import type { Route } from '@angular/router';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { ConversationComponent, conversationKinds } from './conversation.component';
import { SupportService } from './support-service';
import { SupportComponent } from './support.component';

const canDeactivate = [leaveGuard];

/**
 * The key "ticketdetails" with the param "ticketID" becomes "ticketdetails/:ticketID". The kind
 * travels in the route's data, where `ConversationComponent` picks it up.
 */
const conversations = Object.entries(conversationKinds).map(([path, kind]): Route => ({
  path: `${path}/:${kind.param}`,
  component: ConversationComponent,
  canDeactivate,
  data: { kind },
}));

/** The help desk: ask for help, and read the answers. */
@NgModule({
  imports: [
    pagesInBody([
      { path: '', component: SupportComponent, canDeactivate, children: conversations },
    ]),
  ],
  providers: [SupportService],
})
export class SupportModule {}
