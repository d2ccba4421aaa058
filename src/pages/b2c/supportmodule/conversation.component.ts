/*
 * Shows the messages of one ticket and, where the page's kind has a status, sends an answer to it.
 * The same component serves three pages; the route's `kind` decides which parameter names the
 * ticket, how the page is logged and what an answer does. Entering the page loads the
 * conversation, and each finished load scrolls to the last message. An answer runs through
 * `answer`, which sends it, and then `goOn`, which either stays and loads again or returns to the
 * help desk.
 */
import { afterRenderEffect, Component, ElementRef, inject, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { _, TranslatePipe } from '@ngx-translate/core';
import { MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { fileName, filePath } from '@/core/common/addresses';
import { saveFile } from '@/core/files/save-file';
import { ServerDatePipe } from '@/core/language/server-date';
import type { NamedPage } from '@/core/navigation/breadcrumb-service';
import { onPageEnter } from '@/core/navigation/page-entry';
import { pageNames } from '@/core/navigation/page-names';
import { asksToLeave } from '@/core/navigation/leave-guard';
import { webAddress } from '@/core/navigation/web-address';
import { Device } from '@/device/device';
import { IconComponent } from '@/ui/icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { mayOpen } from '@/wire/file-kinds';
import { supportLog } from './support-log';
import { type NewTicket, SupportService, type TicketConversationRow } from './support-service';
import { TicketFormComponent } from './ticket-form.component';
import { getDocIcon, shownIn, statusText } from './ticket-rules';

/** What differs between the pages that show a ticket's conversation. */
interface ConversationKind {
  /** The part of the address that names the ticket. */
  param: string;
  /**
   * Tells `onPageEnter` which page was entered.
   */
  key: PageKeys;
  logKey: string;
  name: NamedPage;
  /** How the error log knows the page and its load. */
  place: readonly [module: string, page: string, operation: string];
  /** What an answer makes of the ticket; without one nobody can answer. */
  status?: 'InProgress' | 'Reopen';
  /**
   * Needed wherever `status` is set: `goOn` shows it without checking that it is there.
   */
  success?: string;
}

/**
 * The keys are also the paths: the module builds one route from each entry, and `SupportComponent`
 * and `reopen` navigate by the same words. Renaming a key breaks those links. `param` has to be
 * the name in the route, since the ticket's id is read from the address by it.
 */
export const conversationKinds = {
  ticketdetails: {
    param: 'ticketID',
    key: PageKeys.PG_B2C_USER_SUPPORT_TICKETDETAILS,
    logKey: _('TICKETDETAILS'),
    name: pageNames.ticket,
    place: ['ticketdetails', 'ticketdetails.component', 'getTicketDetails()'],
    status: 'InProgress',
    success: _('TICKETCONVERSASUCCESS'),
  },
  reopenticketdetails: {
    param: 'closedTicketID',
    key: PageKeys.PG_B2C_USER_SUPPORT_REOPENTICKETDETAILS,
    logKey: _('REOPENTICKET'),
    name: pageNames.reopenedTicket,
    place: ['supportmodule', 'reopenticketdetails.component', 'getReopenTicketDetails()'],
    status: 'Reopen',
    success: _('TICKETREOPENSUCCESS'),
  },
  closedticketdetails: {
    param: 'closedticketdetailsID',
    key: PageKeys.PG_B2C_USER_SUPPORT_CLOSEDTICKETDETAILS,
    logKey: _('REOPENTICKET'),
    name: pageNames.closedTicket,
    place: ['supportmodule', 'closedticketdetails.component', 'getReopenTicketDetails()'],
  },
} satisfies Record<string, ConversationKind>;

/** What was written about a ticket, with the newest in view, and what can be done next. */
@Component({
  selector: 'app-ticketdetails',
  imports: [IconComponent, NoticeComponent, ServerDatePipe, TicketFormComponent, TranslatePipe],
  templateUrl: './conversation.component.html',
  styles: `
    .page {
      max-width: 760px;
    }
    .messages {
      display: grid;
      gap: var(--gap);
    }
    .message {
      display: grid;
      gap: 6px;
      justify-items: start;
      justify-self: start;
      max-width: min(85%, 560px);
      padding: var(--gap);
      border: 1px solid var(--line);
      border-radius: 14px;
      background: var(--card);
    }
    .own {
      justify-self: end;
      background: var(--brand-soft);
    }
    .text {
      white-space: pre-line;
      overflow-wrap: anywhere;
    }
    .closed {
      text-align: center;
    }
    .card {
      padding: var(--gap-l);
    }
  `,
})
export class ConversationComponent extends BaseComponent {
  private readonly device = inject(Device);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly log = supportLog();
  private readonly service = inject(SupportService);
  protected readonly tenancy = inject(MultiTenancy);
  /**
   * Stands above `conversation` because fields are initialised in order, and `onPageEnter` reads
   * the key, name and place from it at once.
   */
  protected readonly kind = inject(ActivatedRoute).snapshot.data['kind'] as ConversationKind;

  protected readonly shownIn = shownIn;
  protected readonly statusText = statusText;
  protected readonly getDocIcon = getDocIcon;
  protected readonly nameOf = fileName;

  /** Each load asks for 20 messages more. */
  private count = 0;
  /**
   * The first load asks for 20 messages, the second for 40. Each one starts again from the first
   * message, so an answer replaces the list and isn't added to it.
   */
  protected readonly conversation = onPageEnter(
    { key: this.kind.key, name: this.kind.name, failure: this.kind.place },
    (params) => {
      this.log(this.kind.logKey, _('TICKETLODE'));
      this.count += 20;
      return this.service.getTicketDetails(this.count, params.get(this.kind.param) ?? '');
    },
  );
  private readonly form = viewChild(TicketFormComponent);
  /**
   * A chosen file is what leaving would lose; the form hands its words to `keepsFields`. On a page
   * without a form the name is undefined.
   */
  readonly canDeactivate = asksToLeave(() => [this.form()?.file()?.name]);

  constructor() {
    super();
    // Runs after rendering, as the last message has to be in the page before it can be scrolled
    // to. Reading `conversation.value()` makes it run again after each new answer. With "nearest"
    // nothing moves when the message is already in view.
    afterRenderEffect(() => {
      if (!this.conversation.value()?.length) return;
      this.element.querySelector('.messages > :last-child')?.scrollIntoView({ block: 'nearest' });
    });
  }

  /**
   * An arrow function, so that it keeps `this` when it is handed over as a value. It takes the
   * ticket's id from the first message, so it needs a loaded conversation with at least one row,
   * and a kind with a status. The subject and department of the form are left out, since the
   * ticket has them already.
   */
  protected readonly answer = ({ description, FileURL }: NewTicket): Promise<void> => {
    const sent = this.service.change({
      TicketID: this.conversation.value()![0]!.ISubjectDetails_ID,
      Status: this.kind.status!,
      description,
      FileURL,
    });
    const [module, page] = this.kind.place;
    return this._base._globalErrorHandler.watched(sent, module, page, 'submit()');
  };

  /**
   * A reopened ticket leads back to the help desk. After an answer to an open one the page stays
   * and loads again, so that the new message appears.
   */
  protected goOn(): void {
    this._base._alertService.success(this.kind.success!, true);
    if (this.kind.status === 'Reopen') this.back();
    else void this.conversation.again();
  }

  /** On a phone it opens in a browser that knows nothing of the app. */
  onNavigate(path: string): void {
    // A path that gives no web address opens nothing. On a phone each file opens outside the app;
    // elsewhere `mayOpen` decides between opening it and saving it under its own name.
    const address = webAddress(this._base._commonService.addressOnSite(filePath(path)));
    if (!address) return;
    if (this.device.isPhone || mayOpen(address)) this.device.windows.openOutside(address);
    else saveFile(address, fileName(path));
  }

  /**
   * Each message carries the id of its ticket, so any row of the conversation will do.
   */
  reopen({ ISubjectDetails_ID }: TicketConversationRow): void {
    this._base._navigation.navigate([
      '/support',
      'reopenticketdetails',
      String(ISubjectDetails_ID),
    ]);
  }

  back(): void {
    this._base._navigation.navigate(['/support']);
  }
}
