import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { OwnerComponent } from '@/core/domain/owner.component';
import { Events } from '@/core/events';

/** The top of the portal for people who haven't signed in: whose it is, and the way in. */
@Component({
  selector: 'app-visitor-header',
  imports: [OwnerComponent, TranslatePipe],
  template: `
    <header>
      <button
        type="button"
        class="home"
        [attr.aria-label]="'HOME' | translate"
        (click)="open('b2chome')"
      >
        <app-owner />
      </button>
      <button type="button" class="btn plain" (click)="open('b2caboutus')">
        {{ 'ABOUTUS' | translate }}
      </button>
      <button type="button" class="btn main" (click)="open('b2chome')">
        {{ 'SIGNIN' | translate }}
      </button>
    </header>
  `,
  styles: `
    :host {
      display: contents;
    }
    header {
      grid-area: head;
      position: sticky;
      inset-block-start: 0;
      z-index: 50;
      display: flex;
      align-items: center;
      gap: var(--gap-s);
      min-height: var(--head);
      padding-inline: var(--gap);
      padding-block-start: env(safe-area-inset-top);
      border-block-end: 1px solid var(--line);
      background: var(--card);
    }
    .home {
      display: flex;
      align-items: center;
      min-width: 0;
      min-height: var(--touch);
      margin-inline-end: auto;
      padding: 0 6px;
      border: 0;
      background: none;
    }
    .btn {
      flex: none;
    }
    /* The footer leads there, too. */
    @media (max-width: 480px) {
      .plain {
        display: none;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VisitorHeaderComponent extends BaseComponent {
  private readonly events = inject(Events);

  protected open(page: 'b2chome' | 'b2caboutus'): void {
    this.events.publish('visitorHeader', page);
    this._base._navigation.navigate([page]);
  }
}
