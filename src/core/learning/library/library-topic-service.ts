import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Id } from '../courses/course-record';
import { LearningClient } from '../learning-client';

export interface DocumentDownloadRecord {
  domainId?: Id;
  documentId?: Id;
  PageLocation?: string;
}

/** The documents of the library. */
@Injectable()
export class LibraryTopicService extends LearningClient {
  /** The library list in use. */
  livelibrarydetailsdata: unknown;
  downloadDocument: DocumentDownloadRecord = {};

  /** `topicList` and `documentList`; the server may send them as enciphered text. */
  getLibrary(domainId: Id, topicId: Id = 0, documentType = 'ALL'): Observable<unknown> {
    return this.get('v1/Document/v2/DocumentWithTopic', {
      DomainID: domainId,
      startIndex: 1,
      Count: 100,
      DocumentType: documentType,
      TopicID: topicId,
    });
  }

  incrementDocCount(documentId: Id, domainId: Id, PageLocation: string): Observable<unknown> {
    this.downloadDocument = { domainId, documentId, PageLocation };
    return this.post('v1/Document/download', this.downloadDocument);
  }

  getPreviewUrl(ViewUrl: string, DomainID: Id): Observable<string> {
    return this.get('v1/Document/View', { DomainID, ViewUrl, FileUrl: 'GET' });
  }

  deletePreviewUrl(FileUrl: string, DomainID: Id): Observable<unknown> {
    return this.get('v1/Document/View', { DomainID, FileUrl, ViewUrl: 'GET' });
  }

  documentTypeList(body: unknown): Observable<unknown> {
    return this.post('Admin/LibraryManagement/DocumentType', body);
  }
}
