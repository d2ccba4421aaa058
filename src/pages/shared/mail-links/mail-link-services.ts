/*
 * Turns the questions of the mail link pages into GET and POST requests and hands back the
 * server's answers as promises. The base class passes each request through `answerOf`, and the
 * subclasses add the path and the parameters. Answers are not interpreted here: a refusal may come
 * as an ordinary string, which the calling page has to recognise.
 */
import { Injectable } from '@angular/core';
import { BaseService } from '@/core/base';
import { answerOf } from '@/core/server/answer-of';
import { withQuery } from '@/core/server/query';
import {
  Communication,
  downloadFile,
  downloadReportFile,
  mailconfirmation,
  PasswordSent,
  SPOCReview,
} from '@/core/server/tables/api-constant';

// What the pages behind mail links ask the server. Each page's module provides its own service.

abstract class MailLinkService extends BaseService {
  /**
   * `Answer` is inferred from the return type of the calling method and isn't checked at run time.
   */
  protected get<Answer>(path: string, query: Record<string, string>): Promise<Answer> {
    return answerOf(this.api.get<Answer>(path, query));
  }

  protected post(path: string, body: unknown): Promise<string> {
    return answerOf(this.api.post<string>(path, body));
  }
}

@Injectable()
export class MailConfirmationService extends MailLinkService {
  activeUser(RowGUID: string): Promise<unknown> {
    // The shorthand makes the argument's name the parameter's name in the request, here and in the
    // methods below. Renaming an argument would change what the server receives.
    return this.get(mailconfirmation.userid, { RowGUID });
  }
}

@Injectable()
export class ExportFileDownloadService extends MailLinkService {
  /**
   * Resolves to the file's path in Base64 or to a sentence of refusal; the type doesn't tell them
   * apart.
   */
  downloadFile(FileId: string, User: string): Promise<string> {
    return this.get(downloadFile.Fileid, { FileId, User });
  }

  sendPasswordMail(FileId: string, User: string): Promise<unknown> {
    return this.get(PasswordSent.Fileid, { FileId, User });
  }
}

@Injectable()
export class ReportDownloadService extends MailLinkService {
  downloadReportFile(
    UniqueID: string,
    Ref_Domain_ID: string,
    Ref_ReportDetails_ID: string,
  ): Promise<string> {
    const query = { Ref_Domain_ID, UniqueID, Ref_ReportDetails_ID };
    return this.get(downloadReportFile.ReportFilePathDownload, query);
  }
}

@Injectable()
export class SpocResponseService extends MailLinkService {
  /**
   * `body` is sent as it is, so the caller must use the server's own field names.
   */
  Responsefromstakeholder(body: object): Promise<string> {
    return this.post(SPOCReview.statusupdate, body);
  }
}

@Injectable()
export class UnsubscriptionService extends MailLinkService {
  unsubscribeCommunication(domainID: string, unsubscribeLink: string): Promise<string> {
    // Both values travel in the query although this is a POST; the body stays empty.
    return this.post(withQuery(Communication.Unsubscribe, { domainID, unsubscribeLink }), '');
  }
}
