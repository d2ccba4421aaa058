import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { isSame, rowsOf } from '@/wire/answers';
import { carriesResult, isCompletion, subjectOf, waitingRecords } from '@/wire/pending-results';
import { guid } from '@/wire/random';
import { answerOf } from '../../server/answer-of';
import { ApiService, type Signer } from '../../server/api-service';
import { withQuery } from '../../server/query';
import { assessModule, elearn } from '../../server/tables/api-constant';
import { AppSessionObject, ownerOf } from '../../session/app-session';
import { StoredList } from '../../session/stored-list';
import type { Id } from '../courses/course-record';
import { pathsOf, tellPaths } from './path-pings';

/** A course or a test, and the learning paths that lead through it; the server is asked for them when they lack. */
export interface DoneStep {
  kind: 'ELEARNING' | 'ASSESSMENT';
  id: Id;
  paths?: readonly string[];
}

interface News extends DoneStep {
  /** Whose it is. */
  owner: string;
  /** Tells it from what was done there before. */
  mark: string;
}

/** Asking once more would change nothing. */
const isRefusal = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && [400, 403, 404].includes(error.status);

/** The server still lacks a result of the course, and would count its paths without it. */
const isEarly = ({ kind, id, owner }: News): boolean =>
  kind === 'ELEARNING' &&
  waitingRecords().some((one) => {
    const { domain, course } = subjectOf(one);
    const isOf = isSame(course, id) && ownerOf(domain, one.userCode) === owner;
    return isOf && (isCompletion(one) || carriesResult(one));
  });

/**
 * Tells learning paths of courses and tests that were done elsewhere. What could not be told, also because
 * the window was closed, stays in the browser for its learner's next page.
 */
@Injectable({ providedIn: 'root' })
export class StepNews {
  private readonly api = inject(ApiService);
  private readonly session = inject(AppSessionObject);
  private readonly waiting = new StoredList<News>('stepNews');
  private running?: Promise<void>;
  /** Paths whose own page is open, which counts their steps and tells the server by itself. */
  readonly openPaths = new Set<string>();
  /** Emits whenever paths have been counted anew. */
  readonly counted = new Subject<void>();

  /** The learner begins with it: however that ends, its paths have to hear of it. */
  keep(step: DoneStep, owner = this.session.owner): void {
    if (step.paths?.length === 0) return;
    const news: News = { ...step, owner, mark: guid() };
    const others = this.waiting
      .read()
      .filter(
        ({ kind, id, owner }) => kind !== news.kind || !isSame(id, news.id) || owner !== news.owner,
      );
    this.waiting.write([...others, news]);
  }

  /** The server has what the learner did there. Never fails. */
  tell(step: DoneStep, owner = this.session.owner): Promise<void> {
    this.keep(step, owner);
    return this.deliver();
  }

  /** Tells all that waits of the learner. Never fails. */
  deliver(): Promise<void> {
    return (this.running ??= this.sendAll().finally(() => (this.running = undefined)));
  }

  private async sendAll(): Promise<void> {
    const tried = new Set<string>();
    const next = () =>
      this.waiting
        .read()
        .find(
          (one) =>
            one.owner === this.session.owner && !isEarly(one) && !tried.has(JSON.stringify(one)),
        );
    for (let news = next(); news; news = next()) {
      tried.add(JSON.stringify(news));
      try {
        const paths = await this.send(news);
        this.replace(news, paths.length > 0 ? [{ ...news, paths }] : []);
      } catch (error) {
        console.warn(error);
        if (isRefusal(error)) this.replace(news, []);
      }
    }
  }

  /** Gives the paths that have still to hear: their page may be left before it has told the server. */
  private async send(news: News): Promise<string[]> {
    const { api } = this;
    const { domainId } = this.session;
    const signer = api.signer();
    const all = news.paths ?? (await this.pathsOf(news, signer));
    const paths = all.filter((path) => !this.openPaths.has(path));
    const open = all.filter((path) => this.openPaths.has(path));
    if (paths.length === 0) return open;
    const post = (path: string, body: '') => answerOf(api.postAs(signer, path, body));
    await tellPaths(post, domainId, paths, news.kind, news.id);
    this.counted.next();
    return open;
  }

  private async pathsOf({ kind, id }: DoneStep, signer: Signer): Promise<string[]> {
    const { domainId } = this.session;
    const ask = <T>(path: string, query: Record<string, Id>) =>
      answerOf(this.api.getAs<T>(signer, withQuery(path, query)));
    if (kind === 'ASSESSMENT') {
      const query = { domainID: domainId, AssignmentID: 0 };
      const [test] = rowsOf<object>(await ask(`${assessModule.assessment}${id}/`, query));
      return pathsOf(test ?? {});
    }
    const query = { DomainID: domainId, CourseID: id };
    const reply = await ask<{ courses?: unknown } | null>(elearn.courseDetailsUAT, query);
    const [course] = rowsOf<object>(reply?.courses);
    return pathsOf(course ?? {});
  }

  /** What the learner has done there meanwhile stays: its paths have still to hear of it. */
  private replace({ mark }: News, by: News[]): void {
    this.waiting.write(this.waiting.read().flatMap((one) => (one.mark === mark ? by : one)));
  }
}

/** For a page that shows how far paths are: a step that was done elsewhere may be counted while it is open. */
export function onPathsCounted(renew: () => unknown): void {
  inject(StepNews)
    .counted.pipe(takeUntilDestroyed())
    .subscribe(() => void renew());
}
