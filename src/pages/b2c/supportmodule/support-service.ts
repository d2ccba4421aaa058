import { Injectable } from '@angular/core';
import { BaseService } from '@/core/base';
import { answerOf } from '@/core/server/answer-of';
import type { withQuery } from '@/core/server/query';
import { supportModule } from '@/core/server/tables/api-constant';
import { readRefusal, rowsOf } from '@/wire/answers';

export interface SupportDepartment {
  Department_ID: number;
  Department_Name: string;
}

export type TicketType = 'PENDING' | 'CLOSED';

/** A ticket in the learner's lists. */
export interface TicketSummaryRow {
  ISubjectDetails_ID: number;
  Ticket_No: string;
  Subject: string;
  Department_Name: string;
  Status: string;
  CreatedDateTime: string;
}

/** One message about a ticket. */
export interface TicketConversationRow extends TicketSummaryRow {
  /** "U": the learner wrote it, "E": the support side. */
  Identiifer: string;
  User_FullName: string;
  Description: string;
  /** Path of the attached file, or empty. */
  Filepath: string;
}

/** What a learner writes to open a ticket. */
export interface NewTicket {
  FileURL: string;
  Subject: string;
  description: string;
  /** 0 when none was chosen. */
  DepartmentID: string | 0;
}

export interface TicketChange {
  TicketID: string | number;
  Status: 'Closed' | 'InProgress' | 'Reopen';
  description?: string;
  FileURL?: string;
}

/** The organisation's help desk. */
@Injectable()
export class SupportService extends BaseService {
  /** What went out last, until the server has said that it has it. */
  private unanswered = '';

  getDepartment(SupportType: string): Promise<SupportDepartment[]> {
    const query = { DomainID: this.domainId, SupportType };
    return this.list(supportModule.getDepartmentList, query);
  }

  /** `mode`: how the organisation runs its help desk; "Normal" ones take short requests alone. */
  raise(ticket: NewTicket, mode: string): Promise<void> {
    const { postTicketMiniSupport, postTicketFullSupport } = supportModule;
    const path = mode === 'Normal' ? postTicketMiniSupport : postTicketFullSupport;
    return this.post(path, { ...ticket, DomainID: this.domainId }, async () => {
      const open = await this.getTicketTypePendingClose(20, 'PENDING');
      const same = open.find(({ Subject }) => Subject.trim() === ticket.Subject.trim());
      return !!same && this.holds(same.ISubjectDetails_ID, ticket.description);
    });
  }

  change({ TicketID, Status, description = '', FileURL = '' }: TicketChange): Promise<void> {
    const path = supportModule.postTicketConversation + encodeURIComponent(this.domainId);
    const empty = { DepartmentID: '', Subject: '', department: '' };
    const body = { DomainID: this.domainId, TicketID, Status, description, FileURL, ...empty };
    return this.post(path, body, () => this.holds(TicketID, description));
  }

  async close(TicketID: number): Promise<void> {
    try {
      await this.change({ TicketID, Status: 'Closed' });
    } catch (error) {
      // It can have arrived although the answer got lost.
      const closed = await this.getTicketTypePendingClose(20, 'CLOSED').catch(() => []);
      if (!closed.some(({ ISubjectDetails_ID }) => ISubjectDetails_ID === TicketID)) throw error;
    }
  }

  /** Whether this is the last that the learner has written about the ticket. */
  private async holds(TicketID: string | number, text: string): Promise<boolean> {
    const rows = await this.getTicketDetails(20, String(TicketID));
    const last = rows.findLast(({ Identiifer }) => Identiifer === 'U');
    return last?.Description.trim() === text.trim();
  }

  getTicketTypePendingClose(Count: number, TicketType: TicketType): Promise<TicketSummaryRow[]> {
    const query = { DomainID: this.domainId, startIndex: 0, Count, TicketType };
    return this.list(supportModule.getTicketTypePendingClose, query);
  }

  getTicketDetails(Count: number, TicketID: string): Promise<TicketConversationRow[]> {
    const path = `${supportModule.getTicketDetails}${encodeURIComponent(TicketID)}/`;
    return this.list(path, { DomainID: this.domainId, startIndex: 0, Count, TicketID });
  }

  private get domainId(): string {
    return this._baseServiceHelper._appSessionObject.domainId;
  }

  private async list<T>(path: string, query: Parameters<typeof withQuery>[1]): Promise<T[]> {
    return rowsOf(await answerOf(this.api.get(path, query)));
  }

  /**
   * Fails also when the server doesn't take it: what was written stays on the page. An answer can get lost,
   * so before the same goes out again, `hasArrived` looks whether it is there.
   */
  private async post(path: string, body: object, hasArrived: () => Promise<boolean>) {
    const text = JSON.stringify(body);
    if (text !== this.unanswered || !(await hasArrived().catch(() => false))) {
      this.unanswered = text;
      const answer = await answerOf(this.api.post(path, body));
      if (readRefusal(answer)) throw new Error('The server has refused the ticket.');
    }
    this.unanswered = '';
  }
}
