/*
 * Lets learners raise a ticket, lists their open or closed tickets, and leads to the conversation
 * of each. Entering the page fills in a waiting screen picture, loads the open tickets and then
 * reads the help desk's mode, which decides where a ticket is posted, which departments are
 * offered and what follows a raised ticket. The form calls `raise` to send and `goOn` once that
 * has worked. `getTicket` is the one way to load a list, so that `ticketType` and `data` stay
 * together.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { ActivatedRoute, RouterOutlet } from '@angular/router';
import { _, TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import { Latest } from '@/core/latest';
import { ServerDatePipe } from '@/core/language/server-date';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import { asksToLeave } from '@/core/navigation/leave-guard';
import { focusNext } from '@/ui/focus-next';
import { NoticeComponent } from '@/ui/notice.component';
import { TabDirective, TabsComponent } from '@/ui/tabs.component';
import { supportLog } from './support-log';
import {
  type NewTicket,
  type SupportDepartment,
  SupportService,
  type TicketSummaryRow,
  type TicketType,
} from './support-service';
import { takePicture } from './screen-picture';
import { TicketFormComponent } from './ticket-form.component';
import { statusText } from './ticket-rules';

/** Long enough to read that the request has arrived. */
const readingTime = 1500;

/** Where learners ask for help, and see how their tickets stand. */
@Component({
  selector: 'app-Header-support',
  imports: [
    NgTemplateOutlet,
    NoticeComponent,
    PageNameComponent,
    RouterOutlet,
    TabDirective,
    TabsComponent,
    ServerDatePipe,
    TicketFormComponent,
    TranslatePipe,
  ],
  templateUrl: './support.component.html',
  styles: `
    .page {
      max-width: 760px;
    }
    .tickets {
      display: grid;
      gap: var(--gap-s);
    }
    .tickets .card {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: var(--gap-s);
      align-items: start;
      padding: var(--gap);
      overflow-wrap: anywhere;
    }
    .tickets .row {
      grid-column: 1 / -1;
    }
    /* On a phone, what somebody waits for doesn't hide behind an empty form. */
    @media (width < 640px) {
      .page:has(.tickets > .card) > app-ticket-form {
        order: 1;
      }
    }
  `,
})
export class SupportComponent extends BaseComponent {
  private readonly focus = focusNext();
  private readonly log = supportLog();
  private readonly route = inject(ActivatedRoute);
  private readonly service = inject(SupportService);
  private readonly switches = inject(Switches);

  /** How the error log knows the page. */
  protected readonly place = ['supportmodule', 'support.component'] as const;
  /** A conversation stands in the page's place. */
  protected readonly isCovered = signal(false);
  /**
   * Empty until the switch has been read on entering. `raise` hands it to the service, and `goOn`
   * compares it with "Normal".
   */
  private supportMode = '';
  /**
   * Null while the departments are unknown, and it stays null when they can't be loaded. The form
   * then still offers the field, with the choice of any department.
   */
  protected readonly ddlDepartment = signal<SupportDepartment[] | null>(null);
  private readonly form = viewChild.required(TicketFormComponent);
  /**
   * The form is looked up when the question arises, not here: a required `viewChild` throws when
   * it is read before the view exists.
   */
  readonly canDeactivate = asksToLeave(() => [this.form().file()?.name]);

  protected readonly statusText = statusText;
  protected readonly ticketType = signal<TicketType>('PENDING');
  /** Each load asks for 20 tickets more. */
  private count = 0;
  protected readonly data = new Latest((type: TicketType) => this.loadTickets(type));
  /**
   * The id of the ticket that is being closed, or null when none is.
   */
  protected readonly closing = signal<number | null>(null);

  /** Whoever has moved on by then stays where they are. */
  private leaving?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    // Without this the timer of `goOn` would still pull somebody to the start page after they had
    // gone elsewhere.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.leaving));
    onPageEnter(
      { key: PageKeys.PG_B2C_USER_SUPPORT_SUPPORT, name: pageNames.support },
      async () => {
        this.log('SUPPORTDETAILS', _('TICKETLODE'));
        // `takePicture` removes what it finds, so a picture arrives once. When there is none, a
        // file that was already chosen stays.
        this.form().file.update((file) => takePicture() ?? file);
        // Isn't awaited, so the tickets don't wait for the mode. The departments below do have to
        // wait, because the mode is part of their request.
        void this.getTicket('PENDING');
        this.supportMode = await this.switches.value('rbtSupportModule');
        await this.loadDepartments();
      },
    );
  }

  /**
   * The type is set before the load starts, so it already names the new list while the answer is
   * on its way.
   */
  getTicket(type: TicketType): Promise<void> {
    this.ticketType.set(type);
    return this.data.load(type);
  }

  /**
   * An arrow function, so that `this` holds when the form calls it. The failure is logged here and
   * still reaches the form, which keeps what was written.
   */
  protected readonly raise = (ticket: NewTicket): Promise<void> => {
    const raised = this.service.raise(ticket, this.supportMode);
    return this._base._globalErrorHandler.watched(raised, ...this.place, 'SavData()');
  };

  /**
   * With the "Normal" mode the learner goes to the start page after 1.5 seconds, time enough to
   * read the message. In other modes the page stays and shows the open tickets, the new one among
   * them.
   */
  protected goOn(): void {
    const { _alertService, _navigation } = this._base;
    _alertService.success('TICKETRAISEDSUCCESS', true);
    if (this.supportMode === 'Normal') {
      this.leaving = setTimeout(() => _navigation.navigate(['/index']), readingTime);
    } else void this.getTicket('PENDING');
  }

  /**
   * Closes a ticket, loads the list again and puts the focus where the ticket was, as the button
   * that was pressed goes away with its row.
   */
  async approveTicket({ ISubjectDetails_ID }: TicketSummaryRow): Promise<void> {
    this.log('SUPPORTDETAILS', _('APPROVEDTICKETS'));
    this.closing.set(ISubjectDetails_ID);
    try {
      await this.service.close(ISubjectDetails_ID);
      const tickets = this.data.value() ?? [];
      // Looked up before the reload, because afterwards the closed ticket is no longer in the list
      // of open ones.
      const place = tickets.findIndex((one) => one.ISubjectDetails_ID === ISubjectDetails_ID);
      // Whoever looks at the closed ones meanwhile goes on with that.
      await this.getTicket(this.ticketType());
      this._base._alertService.success('TICKET_CLOSED', true);
      // There is no place to return to in the other list. The `finally` block still runs.
      if (this.ticketType() === 'CLOSED') return;
      // The next ticket, or the last one, takes the place of the one that was closed.
      const next = Math.min(place + 1, this.data.value()?.length || 1);
      // `nth-child` counts from 1 and `place` from 0. Closing the third of five gives place 2 and
      // four tickets left, so min(3, 4) = 3, the former fourth. Closing the fifth gives min(5, 4)
      // = 4, the new last one. With an empty list the length counts as 1, and a selector that
      // finds no button is left.
      this.focus(`.tickets > :nth-child(${next}) button`);
    } catch (error) {
      this._base._alertService.error('SOMETHING_WENT_WRONG', true);
      this.logFailure(error, 'approveTicket()');
    } finally {
      // Runs after success, failure and the early return alike, so no ticket stays marked as
      // closing.
      this.closing.set(null);
    }
  }

  goToticketdetails(ticket: TicketSummaryRow): void {
    this.open('ticketdetails', ticket, _('GOTOTICKETDETAILS'));
  }

  goToreopenticketdetails(ticket: TicketSummaryRow): void {
    this.open('reopenticketdetails', ticket, _('GOTOREOPENTICKETDETAILS'));
  }

  goToclosedticketdetails(ticket: TicketSummaryRow): void {
    this.open('closedticketdetails', ticket, _('GOTOCLOSEDTOCKETDETAILS'));
  }

  /**
   * The route is set first, because `navigateChild` gets just the page and the id and has to know
   * where they belong. The page names are the keys of `conversationKinds`.
   */
  private open(page: string, { ISubjectDetails_ID }: TicketSummaryRow, action: string): void {
    this.log('SUPPORTDETAILS', action);
    this._base._navigation.route = this.route;
    this._base._navigation.navigateChild([page, String(ISubjectDetails_ID)]);
  }

  /**
   * Both lists share one count, which goes on growing: open tickets first ask for 20, and a switch
   * to the closed ones then asks for 40.
   */
  private loadTickets(type: TicketType): Promise<TicketSummaryRow[]> {
    this.log('SUPPORTDETAILS', _('GETTICKETDETAILS'));
    this.count += 20;
    const tickets = this.service.getTicketTypePendingClose(this.count, type);
    return this._base._globalErrorHandler.watched(tickets, ...this.place, 'getTicket()');
  }

  /** Without the list a ticket goes to whoever is there. */
  private async loadDepartments(): Promise<void> {
    // A failure here is logged but not shown, and goes no further: a ticket can be raised without
    // a department.
    try {
      this.ddlDepartment.set(await this.service.getDepartment(this.supportMode));
    } catch (error) {
      this.logFailure(error, 'departmentDropdownBind()');
    }
  }

  private logFailure(error: unknown, operation: string): void {
    this._base._globalErrorHandler.logError(error, ...this.place, operation);
  }
}
