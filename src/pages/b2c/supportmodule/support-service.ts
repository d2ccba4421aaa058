import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseService } from '@/core/base';
import { withQuery } from '@/core/server/query';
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
  getDepartment(SupportType: string): Promise<SupportDepartment[]> {
    const query = { DomainID: this.domainId, SupportType };
    return this.list(supportModule.getDepartmentList, query);
  }

  /** `mode`: how the organisation runs its help desk; "Normal" ones take short requests alone. */
  async raise(ticket: NewTicket, mode: string): Promise<void> {
    const { postTicketMiniSupport, postTicketFullSupport } = supportModule;
    const path = mode === 'Normal' ? postTicketMiniSupport : postTicketFullSupport;
    await this.post(path, { ...ticket, DomainID: this.domainId });
  }

  async change({ TicketID, Status, description = '', FileURL = '' }: TicketChange): Promise<void> {
    const path = supportModule.postTicketConversation + encodeURIComponent(this.domainId);
    await this.post(path, {
      DomainID: this.domainId,
      TicketID,
      Status,
      description,
      FileURL,
      DepartmentID: '',
      Subject: '',
      department: '',
    });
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
    return rowsOf(await firstValueFrom(this._baseServiceHelper._apiService.get(path, query)));
  }

  /** Fails also when the server doesn't take it: what was written stays on the page. */
  private async post(path: string, body: object): Promise<void> {
    const answer = await firstValueFrom(this._baseServiceHelper._apiService.post(path, body));
    if (readRefusal(answer)) throw new Error('The server has refused the ticket.');
  }
}
