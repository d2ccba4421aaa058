/*
 * Draws a QR code for the sessions of a class and can print them. The server's rows are joined to
 * the sessions that the page already holds, and each match gets a drawing made from its row. The
 * template shows the drawings as SVG, and print passes the element around them on, so paper and
 * screen show the same codes.
 */
import { Component, computed, type ElementRef, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponentHelper } from '@/core/base';
import { DialogComponent } from '@/ui/dialog.component';
import { NoticeComponent } from '@/ui/notice.component';
import { isSame } from '@/wire/answers';
import { localDay, ServerDatePipe } from '@/core/language/server-date';
import { printParts } from '@/ui/print-parts';
import { ActionDialog } from './action-dialog';
import { drawQrCode, sessionQrContent } from './session-code';

/** The codes by which learners mark themselves present: on the screen, or printed. */
@Component({
  selector: 'app-training-session-codes',
  imports: [DialogComponent, NoticeComponent, ServerDatePipe, TranslatePipe],
  template: `
    <app-dialog
      [dialogId]="'generate_QR_Code' + training.TrainingBatch_ID"
      [heading]="'SESSIONQRCODE' | translate"
      [wide]="true"
      [open]="true"
      (closed)="close()"
    >
      @if (list.value()) {
        <div #codes>
          @for (session of sessions(); track session.Timing_ID) {
            <section>
              <h3>{{ session.trainingName }} → {{ session.sessionName }}</h3>
              <p class="quiet">{{ session.day | serverDate }}</p>
              <svg
                role="img"
                width="110mm"
                height="110mm"
                shape-rendering="crispEdges"
                [attr.aria-label]="'SESSIONQRCODE' | translate"
                [attr.viewBox]="'0 0 ' + session.code.size + ' ' + session.code.size"
              >
                <path fill="#fff" d="M0 0h999v999H0z" />
                <path fill="#000" [attr.d]="session.code.path" />
              </svg>
            </section>
          } @empty {
            <app-notice kind="empty" />
          }
        </div>
      } @else {
        <app-notice [of]="list" [expected]="1" />
      }
      @if (!isMobile && sessions().length > 0) {
        <button dialogAction type="button" class="btn" (click)="print()">
          {{ 'PRINT' | translate }}
        </button>
      }
    </app-dialog>
  `,
  styles: `
    section {
      display: grid;
      justify-items: center;
      padding-block: var(--gap);
      text-align: center;
    }
    section + section {
      border-block-start: 1px solid var(--line);
    }
    /* As large as the screen lets it be: it is read from the last row of the room. */
    svg {
      width: clamp(200px, min(100%, 62vh), 560px);
      height: auto;
      aspect-ratio: 1;
    }
  `,
})
export class SessionCodesDialogComponent extends ActionDialog {
  private readonly _base = inject(BaseComponentHelper);
  /**
   * Undefined until the list has loaded, because the element sits inside the condition on it.
   */
  private readonly codes = viewChild<ElementRef<HTMLElement>>('codes');

  /**
   * Read once, when the dialog is built; on a mobile device the print button is left out.
   */
  protected readonly isMobile = this._base._commonService.isMobile();
  protected readonly list = this.asked(() => this.actions.getTrainningSessionData(this.action));
  /** Those of the page that asks, today's first. */
  protected readonly sessions = computed(() => {
    // No rows yet means no sessions, which also keeps the print button hidden.
    const rows = this.list.value() ?? [];
    // The sort below takes the comparison with this day as 1 or 0. If one is today's and the other
    // is not, 0 - 1 gives -1 and puts it first; otherwise the result is 0 and the page's order
    // stays, as sorting is stable. It sorts the new array from flatMap, not the page's own.
    const today = localDay();
    return this.training.sessions
      .flatMap((session) => {
        const row = rows.find(({ timingID }) => isSame(timingID, session.Timing_ID));
        // The row is spread last, so its values win where both have a field of the same name. A
        // session without a row is dropped, since there is nothing to encode.
        return row ? [{ ...session, ...row, code: drawQrCode(sessionQrContent(row)) }] : [];
      })
      .sort((one, other) => Number(other.day === today) - Number(one.day === today));
  });

  protected print(): void {
    const { _appSessionObject, _commonService } = this._base;
    // The style sheet lies in a folder named by the domain id, so the printed page takes its look
    // from there.
    const folder = `assets/${_appSessionObject.domainId}/CSS/custom`;
    // The element can be missing while the list isn't shown; then nothing is printed.
    const element = this.codes()?.nativeElement;
    if (element) {
      printParts([element], 'Print tab', _commonService.addressOnSite(`${folder}/style.css`));
    }
  }
}
