/*
 * Shows at most one of three notices over the app, chosen by flags read from AppState: the offline
 * page wins over the required update, which wins over the optional one. The first two cover the
 * whole window through PageNoticeComponent, with z-index 940 above the card's 930, and offer a
 * single button and no way to dismiss them. The optional update is a card at the lower edge that
 * can be postponed. No state is kept here: the buttons call StartUp or VersionCheck, and a notice
 * goes when the flags behind it change.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AppState } from '../app-state';
import { StartUp } from '../start-up';
import { VersionCheck } from '../version-check';
import { PageNoticeComponent } from './page-notice.component';

/** What the start has to tell: a newer version, or no connection. */
@Component({
  selector: 'app-root-notices',
  imports: [PageNoticeComponent, TranslatePipe],
  template: `
    @if (state.isShowOfflineMessage()) {
      <app-page-notice class="whole" role="alert" [heading]="'START_OFFLINE' | translate">
        {{ 'START_OFFLINE_TEXT' | translate }}
        <button noticeAction type="button" class="btn main" (click)="startUp.refresh()">
          {{ 'TRY_AGAIN' | translate }}
        </button>
      </app-page-notice>
    } @else if (state.isNeedToUpdate()) {
      <app-page-notice class="whole" role="alert" [heading]="'UPDATE_NEEDED' | translate">
        <bdi>{{ state.updateMessageText() }}</bdi>
        <button noticeAction type="button" class="btn main" (click)="versions.goToStore()">
          {{ 'UPDATE_NOW' | translate }}
        </button>
      </app-page-notice>
    } @else if (state.isShowUpdateMessage()) {
      <div class="card" role="status">
        <h2>{{ 'UPDATE_AVAILABLE' | translate }}</h2>
        <p class="quiet">
          <bdi>{{ state.updateMessageText() }}</bdi>
        </p>
        <div class="row">
          @if (state.isShowUpdateButton()) {
            <button type="button" class="btn main" (click)="versions.goToStore()">
              {{ 'UPDATE_NOW' | translate }}
            </button>
          }
          <button type="button" class="btn" (click)="versions.postpone()">
            {{ (state.isShowUpdateButton() ? 'LATER' : 'OK') | translate }}
          </button>
        </div>
      </div>
    }
  `,
  styles: `
    .whole {
      position: fixed;
      inset: 0;
      z-index: 940;
      max-inline-size: none;
      align-content: start;
      overflow: auto;
      background: var(--page);
    }

    .card {
      position: fixed;
      inset-block-end: var(--gap);
      inset-inline: var(--gap);
      z-index: 930;
      margin-inline-start: auto;
      max-inline-size: 420px;
      display: grid;
      gap: var(--gap-s);
      padding: var(--gap);
      box-shadow: var(--lift);
    }

    p {
      max-block-size: 30vh;
      overflow: auto;
    }

    bdi {
      white-space: pre-line;
    }
  `,
})
export class RootNotices {
  readonly state = inject(AppState);
  readonly startUp = inject(StartUp);
  /**
   * goToStore() serves both update notices, postpone() the card alone, where its button says LATER
   * beside an update button and OK without one.
   */
  readonly versions = inject(VersionCheck);
}
