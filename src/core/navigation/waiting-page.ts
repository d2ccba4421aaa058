import { ApplicationRef, createComponent, inject, Injectable } from '@angular/core';
import { NoticeComponent } from '@/ui/notice.component';
import { ApiService } from '../server/api-service';
import { AppSessionObject } from '../session/app-session';
import { IdleWatch } from '../session/idle-watch';

/** Keeps a page with unsent words for whoever wrote them, once another tab has changed who is signed in. */
@Injectable({ providedIn: 'root' })
export class WaitingPage {
  private readonly api = inject(ApiService);
  private readonly app = inject(ApplicationRef);
  private readonly idle = inject(IdleWatch);
  private readonly session = inject(AppSessionObject);

  /** Nothing of the page shows, and nothing leaves it, until `owner` is back: '' for a visitor. */
  waitFor(owner: string): void {
    if (this.api.isOnHold) return;
    this.api.isOnHold = true;
    // It would lead to the sign-in page, away from the words.
    this.idle.stop();
    const page = document.querySelector<HTMLElement>('app-root')!;
    page.hidden = true;
    const hostElement = document.createElement('main');
    hostElement.style.padding = 'var(--gap-l)';
    page.after(hostElement);
    const notice = createComponent(NoticeComponent, {
      environmentInjector: this.app.injector,
      hostElement,
    });
    notice.setInput('kind', 'failed');
    notice.setInput('heading', 'WORDS_WAIT');
    notice.setInput('text', 'WORDS_WAIT_TEXT');
    notice.setInput('action', 'LOAD_AGAIN');
    notice.instance.act.subscribe(() => location.reload());
    this.app.attachView(notice.hostView);

    const look = () => {
      if (this.session.owner !== owner || this.session.isSignedIn() !== !!owner) return;
      removeEventListener('storage', look);
      notice.destroy();
      hostElement.remove();
      page.hidden = false;
      this.api.isOnHold = false;
      if (owner) this.idle.watch();
    };
    addEventListener('storage', look);
  }
}
