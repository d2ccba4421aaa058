import { inject, Injectable, signal } from '@angular/core';
import { AppSessionObject } from '@/appservices';
import { standingOf } from '@/core/learning/standing';

const files = ['notStarted', 'inprogress', 'completed'] as const;

/** Tells which addresses hold a file. Asked by the page itself, a missing one would leave an error in its console. */
async function existing(addresses: readonly string[]): Promise<readonly string[]> {
  const script = `onmessage = async ({ data }) => {
    const isThere = async (one) => {
      const answer = await fetch(one, { method: 'HEAD' });
      // The worker ends soon, and an unread answer would leave its request open.
      await answer.text();
      return answer.ok;
    };
    const answers = await Promise.all(data.map((one) => isThere(one).catch(() => false)));
    postMessage(data.filter((_, at) => answers[at]));
  }`;
  const worker = new Worker(URL.createObjectURL(new Blob([script], { type: 'text/javascript' })));
  return new Promise((resolve) => {
    worker.onmessage = ({ data }: MessageEvent<string[]>) => {
      worker.terminate();
      resolve(data);
    };
    worker.postMessage(addresses);
  });
}

/** The pictures by which some organisations show how far a step is. */
@Injectable()
export class StatusPictures {
  private readonly session = inject(AppSessionObject);
  private readonly own = signal<readonly string[]>([]);

  constructor() {
    existing(files.map((name) => this.addressOf(name))).then(
      (own) => this.own.set(own),
      // Where there are no workers, the words do without pictures.
      () => undefined,
    );
  }

  /** Empty where the organisation has none for it. */
  of(status: unknown): string {
    const { isBegun, isDone } = standingOf(status);
    const address = this.addressOf(files[Number(isBegun) + Number(isDone)]!);
    return this.own().includes(address) ? address : '';
  }

  private addressOf(name: string): string {
    const path = `./assets/${this.session.domainId}/media/img/learningpath_${name}.svg`;
    return new URL(path, document.baseURI).href;
  }
}
