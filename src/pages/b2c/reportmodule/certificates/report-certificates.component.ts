/*
 * Shows the learner's certificates and lets them be sorted, opened, downloaded and shared. The
 * constructor starts loading; until there is a value, the template gives the Latest itself to a
 * notice. Sorting needs no new request: the select sets the order, and the list is computed again
 * from the loaded rows. Cards pass their raw row to CertificateFiles or CertificateShare. Sharing
 * takes two steps: prepare() for a chosen target, then proceedSharing() from the dialog, which is
 * open as long as a prepared post exists.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, GlobalErrorHandler } from '@/appservices';
import { SocialLoginService } from '@/auth/social/social-login.module';
import { Latest } from '@/core/latest';
import { UserModules } from '@/core/session/user-modules';
import { rowsOf } from '@/wire/answers';
import {
  AchievementCardComponent,
  certificateOf,
  type CertificateRow,
} from '@/pages/shared/achievements/achievements.exports';
import { DialogComponent } from '@/ui/dialog.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { IconComponent } from '@/ui/icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { PopoverComponent } from '@/ui/popover.component';
import { MyPerformanceService } from '../performance/my-performance-service';
import { CertificateShare } from '../share/certificate-share';
import { CertificateFiles } from './certificate-files';
import { ordered } from './certificate-order';

/** The certificates that the learner has earned for learning paths; the page opens with them. */
@Component({
  selector: 'app-report-certificates',
  imports: [
    AchievementCardComponent,
    ControlDirective,
    DialogComponent,
    FieldComponent,
    IconButtonComponent,
    IconComponent,
    NoticeComponent,
    PopoverComponent,
    RouterLink,
    TranslatePipe,
  ],
  providers: [CertificateFiles, CertificateShare, SocialLoginService],
  template: `
    @if (certificates.value(); as all) {
      @if (all.length > 1) {
        <app-field label="SORTBY">
          <select appControl (change)="ddlfilterChange($event)">
            <option value="0">{{ 'SORTBYMOSTRECENT' | translate }}</option>
            <option value="1">{{ 'ALPHABETIC' | translate }}</option>
            <option value="2">{{ 'ALPHABETIC_BACK' | translate }}</option>
          </select>
        </app-field>
      }
      @for (one of certificateList(); track one.row) {
        <app-achievement-card [certificate]="one.certificate" (opened)="files.show(one.row)">
          <button
            appIcon="download"
            [attr.aria-label]="('DOWNLOAD' | translate) + ': ' + one.row.ObjectName"
            [class.blocked]="files.downloading() === one.row"
            [attr.aria-disabled]="files.downloading() !== null || null"
            (click)="files.download(one.row)"
          ></button>
          @if (share.targets().length || share.isSigningOffered) {
            <app-popover label="SHARE" buttonClass="icon" #menu>
              <app-icon popoverButton name="share" />
              <span popoverButton class="sr-only">
                {{ 'SHARE' | translate }}: {{ one.row.ObjectName }}
              </span>
              @for (target of share.targets(); track target) {
                <button
                  type="button"
                  class="btn plain"
                  (click)="menu.close(); share.prepare(one.row, target)"
                >
                  {{ target }}
                </button>
              }
              @if (share.isSigningOffered) {
                <button type="button" class="btn plain" (click)="menu.close(); share.sign()">
                  {{ 'SIGN_WITH_ZOHO' | translate }}
                </button>
              }
            </app-popover>
          }
        </app-achievement-card>
      } @empty {
        <app-notice kind="empty" heading="NO_PATH_CERTIFICATES" text="NO_PATH_CERTIFICATES_TEXT" />
      }
      @if (hasAchievements()) {
        <p class="quiet">
          {{ 'OTHER_CERTIFICATES' | translate }}
          <a routerLink="../accomplishments">{{ 'ACCOMPLISHMENTS' | translate }}</a>
        </p>
      }
    } @else {
      <app-notice [of]="certificates" [expected]="3" />
    }
    <app-dialog
      dialogId="certificate_popup"
      [heading]="'SHARE' | translate"
      [open]="!!share.prepared()"
      (closed)="share.prepared.set(null)"
    >
      @if (share.prepared(); as post) {
        <p>{{ post.text }}</p>
        <img class="shared" [src]="post.picture" [alt]="'CERTIFICATE' | translate" />
      }
      <button
        dialogAction
        type="button"
        class="btn main"
        [class.blocked]="share.isBusy()"
        (click)="share.proceedSharing()"
      >
        {{ 'SHARE' | translate }}
      </button>
    </app-dialog>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
      max-width: 860px;
      --place-width: 100%;
      --place-height: 66px;
    }
    .shared {
      display: block;
      max-height: 40dvh;
      margin: var(--gap) auto 0;
    }
    app-field {
      width: min(100%, 240px);
    }
  `,
})
export class ReportCertificatesComponent {
  /**
   * This and the share service are provided by the component itself, so a running download or a
   * prepared post belongs to this page and is gone with it.
   */
  protected readonly files = inject(CertificateFiles);
  protected readonly share = inject(CertificateShare);
  private readonly _myPerformanceService = inject(MyPerformanceService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly session = inject(AppSessionObject);

  /**
   * The same value as the select's first option, so that control and list agree before anything is
   * chosen. It means the newest first.
   */
  private readonly order = signal('0');
  /**
   * Handed over as a function, so the request starts with the constructor's load() and not here.
   * An empty answer is an array and thus truthy: the template then shows its notice for no
   * certificates, not the one for loading.
   */
  protected readonly certificates = new Latest(() => this.load());
  /**
   * Pairs each raw row with what its card shows. Sorting copies the array but not the rows, and
   * that matters: the template tracks cards by row and compares files.downloading() with it by
   * identity. Copied rows would rebuild the cards on every change of order and lose the mark on a
   * running download.
   */
  protected readonly certificateList = computed(() =>
    ordered(this.certificates.value() ?? [], this.order()).map((row) => ({
      row,
      certificate: certificateOf(row),
    })),
  );

  /** The learner's menu has the page with all certificates. */
  protected readonly hasAchievements = signal(false);

  constructor() {
    // Neither request is awaited, so they run side by side and the page can show its notice
    // meanwhile.
    void this.certificates.load();
    // inject() works only while the component is being constructed, so it must be called here and
    // not inside then(). The link to the other certificates stays hidden until the modules arrive
    // and one of them has exactly this path.
    void inject(UserModules)
      .list()
      .then((modules) =>
        this.hasAchievements.set(modules.some(({ path }) => path === '/accomplishments')),
      );
  }

  /**
   * The value is passed on as text, because ordered() compares with '1' and '2' as strings.
   */
  protected ddlfilterChange(event: Event): void {
    this.order.set((event.target as HTMLSelectElement).value);
  }

  /**
   * Reads the domain at each call, so loading again would use the session's current one.
   * firstValueFrom settles with the first answer and rejects if the call ends without any.
   */
  private load(): Promise<CertificateRow[]> {
    const { domainId } = this.session;
    const ask = this._myPerformanceService.getShowCertificate(domainId, 'Internal', 'learningpath');
    // Labels for the error handler, which match neither this class nor this method. As a constant
    // tuple they can be spread into separate arguments.
    const place = ['reportmodule', 'index.component', 'getCertificate()'] as const;
    // rowsOf runs inside the watched promise, so an answer that it cannot turn into rows is
    // handled like a failed request.
    return this.errors.watched(firstValueFrom(ask).then(rowsOf<CertificateRow>), ...place);
  }
}
