/*
 * Fetches the records of the public pages, and holds each request back until the app is
 * initialised and the organisation's id is known. The list calls share read, which turns a missing
 * answer into an empty list and passes failures through the error handler. The service exists once
 * for the whole app, so the list in paths outlives the page that loaded it.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { AppSessionObject, CommonService, enAppSession, GlobalErrorHandler } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { Latest } from '@/core/latest';
import {
  PublicCalls,
  type FoundPath,
  type ViewedPath,
  type PublicPath,
  type Testimonial,
  type ObjectParameter,
} from '@/pages/b2c/consumerservices/public-calls.exports';

/** The one place that the public pages get their records from. Failures are logged, and handed on. */
@Injectable({ providedIn: 'root' })
export class PublicReader {
  private readonly common = inject(CommonService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly server = inject(PublicCalls);
  private readonly session = inject(AppSessionObject);

  /** All learning paths that everybody may see. They stay from the home to the list. */
  readonly paths = new Latest((domainId: string): Promise<PublicPath[]> =>
    this.read('bindTopicList', () => this.server.extenalgetLPListing(domainId, this.userCode())),
  );

  async loadPaths(): Promise<void> {
    // The organisation may still be on its way.
    this.paths.waiting.set(true);
    // The id is handed to load as the question that paths answers, so a change of organisation is
    // a new question and the former rows do not pass for its answer.
    await this.paths.load(await this.common.isAppInitialized());
  }

  mostViewed(): Promise<ViewedPath[]> {
    return this.read('mostviewed', (domainId) =>
      this.server.externalmostViewedLP(domainId, 'LEARNINGPATH', 0, 100, this.userCode()),
    );
  }

  testimonials(): Promise<Testimonial[]> {
    return this.read('getTestimonial', (domainId) => this.server.getTestimonial(domainId));
  }

  /** Without an answer the list does without that filter. */
  async contentTypes(): Promise<string[]> {
    // The catch comes after read has dealt with the failure, so callers get an empty list and no
    // rejection.
    const types = await this.read('getContentTypeList', (DomainID) =>
      this.server.ObjectList({ DomainID }),
    ).catch(() => []);
    // An entry without a type stays in the list as an empty text, so the length is that of the
    // answer.
    return types.map(({ ContentType }) => ContentType ?? '');
  }

  topicTexts(id: Id): Promise<ObjectParameter[]> {
    return this.read('getObjectParameterData', (domainId) =>
      this.server.getObjectParameterData(id, domainId, 'TOPIC', this.userCode()),
    );
  }

  /**
   * The answer here is one object with the list inside, not a list, which is why read does not
   * fit. A null answer or a missing list gives an empty list.
   */
  async search(text: string): Promise<FoundPath[]> {
    const domainId = String(await this.common.isAppInitialized());
    const answer = await firstValueFrom(this.server.externalSearchlp(text, domainId));
    return answer?.LearningPathObjects ?? [];
  }

  /**
   * An empty code is sent as null. It is read anew for each call, so a later sign-in is noticed.
   */
  private userCode(): string | null {
    return this.session.text(enAppSession.UserCode) || null;
  }

  /**
   * ask is called only after the wait, so the domain and the user code that go into the request
   * are those of that moment. A null answer becomes an empty list, so callers can map over the
   * result without a check.
   */
  private async read<T>(
    operation: string,
    ask: (domainId: string) => Observable<T[] | null>,
  ): Promise<T[]> {
    const domainId = String(await this.common.isAppInitialized());
    const answer = firstValueFrom(ask(domainId));
    return (await this.errors.watched(answer, 'Investor', 'Index', operation)) ?? [];
  }
}
