import { wait } from '@/wire/wait';
import { course } from '../shared/course-frame';

/** A page that a course leaves for another one says so a moment after the press. */
const moment = 100;
/** How long the next page may take, and then to begin. */
const [loading, beginning] = [15_000, 500];

/** Sees in which frames of the course one page makes way for another. */
export class CoursePages {
  private coming = Promise.resolve();

  /** Follows the pages that are there by now. */
  watch(): void {
    for (const page of pagesOf(course() as Window | null)) {
      page.addEventListener('beforeunload', this.leave);
    }
  }

  /** Settles once no page is on its way any more, and the last one has had its time to begin. */
  async settled(): Promise<void> {
    await wait(moment);
    await this.coming;
  }

  private readonly leave = ({ currentTarget }: Event): void => {
    const frame = (currentTarget as Window).frameElement;
    const loaded = new Promise((resolve) =>
      frame?.addEventListener('load', resolve, { once: true }),
    );
    this.coming = Promise.race([loaded.then(() => wait(beginning)), wait(loading)]);
  };
}

function pagesOf(page: Window | null): Window[] {
  try {
    // Content from elsewhere keeps its document to itself.
    if (!page?.document) return [];
    return [page, ...Array.from({ length: page.length }, (_, at) => pagesOf(page[at]!)).flat()];
  } catch {
    return [];
  }
}
