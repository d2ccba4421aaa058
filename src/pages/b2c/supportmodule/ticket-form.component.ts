/*
 * Collects a new ticket or a message, saves the attached file and hands everything to the function
 * that the page gives as `send`. The page decides where the words go; the form checks them, blocks
 * a second sending and tells of failures. After success it empties itself and then emits `sent`;
 * after a failure the fields and the file stay for another try. Whether `ddlDepartment` is given
 * at all makes the difference between a ticket with a subject and a plain message.
 */
import { Component, inject, input, output, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { _, TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { FileRefused, FileStore } from '@/core/server/file-store';
import { keepsFields } from '@/core/session/left-words';
import { AlertComponent } from '@/ui/alert.component';
import { AttachmentComponent } from '@/ui/attachment.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { supportLog } from './support-log';
import type { NewTicket, SupportDepartment } from './support-service';

/** What a learner writes to the help desk: a new ticket, or a message about one. It stays until it has arrived. */
@Component({
  selector: 'app-ticket-form',
  imports: [AlertComponent, AttachmentComponent, ControlDirective, FieldComponent, TranslatePipe],
  template: `
    <form class="card stack" novalidate (submit)="$event.preventDefault(); submit()">
      <ng-content />
      @if (ddlDepartment() === null || ddlDepartment()?.length) {
        <app-field label="DEPARTMENT" [optional]="true">
          <select appControl #department (change)="DepartmentID.set(department.value)">
            <option value="" [selected]="!DepartmentID()">
              {{ 'ANY_DEPARTMENT' | translate }}
            </option>
            @for (one of ddlDepartment(); track one.Department_ID) {
              <option
                [value]="one.Department_ID"
                [selected]="DepartmentID() === '' + one.Department_ID"
              >
                {{ one.Department_Name }}
              </option>
            }
          </select>
        </app-field>
      }
      @if (ddlDepartment() !== undefined) {
        <app-field label="SUBJECT" [mistake]="mistakeIn(Subject())">
          <input
            appControl
            #subject
            aria-required="true"
            [value]="Subject()"
            (input)="Subject.set(subject.value)"
          />
        </app-field>
      }
      <app-field [label]="label()" [mistake]="mistakeIn(description())">
        <textarea
          appControl
          #text
          aria-required="true"
          rows="5"
          [value]="description()"
          (input)="description.set(text.value)"
        ></textarea>
      </app-field>
      <app-attachment [(file)]="file" />
      <app-alert />
      <div class="row">
        <button class="btn main" [attr.aria-busy]="isBusy()">
          {{ (isBusy() ? 'Please wait' : action()) | translate }}
        </button>
        <button type="button" class="btn" (click)="cancel()">{{ 'CANCEL' | translate }}</button>
        <ng-content select="button" />
      </div>
    </form>
  `,
  styles: `
    form {
      padding: var(--gap-l);
    }
  `,
})
export class TicketFormComponent extends BaseComponent {
  private readonly files = inject(FileStore);
  private readonly focus = focusNext();
  private readonly log = supportLog();

  readonly label = input.required<string>();
  readonly action = input('SUBMIT');
  /** How the event log and the error log know the page. */
  readonly logKey = input.required<string>();
  /**
   * The first two parts are used here. More may follow, so a conversation's place with its
   * operation fits too.
   */
  readonly place = input.required<readonly [module: string, page: string, ...unknown[]]>();
  /**
   * Where a new ticket can go, null as long as nobody knows; nothing for a message about one, which has no
   * subject of its own either.
   */
  readonly ddlDepartment = input<readonly SupportDepartment[] | null>();
  /** Logs its own failure. */
  readonly send = input.required<(ticket: NewTicket) => Promise<void>>();
  /**
   * Comes after the form has been emptied, so the page is free to navigate.
   */
  readonly sent = output();

  protected readonly DepartmentID = signal('');
  protected readonly Subject = signal('');
  protected readonly description = signal('');
  /**
   * Open to the page, which puts a screen picture in and asks before leaving while a file is
   * chosen. It isn't among the kept fields below.
   */
  readonly file = signal<File | null>(null);
  /** The fields say what they lack. */
  protected readonly submitted = signal(false);
  protected readonly isBusy = signal(false);
  /**
   * On the page "ticketdetails/12" the key is "ticket ticketdetails/12", so words for one ticket
   * don't turn up at another. The three signals have to be declared above, as they are handed over
   * here.
   */
  private readonly writing = keepsFields(
    // Each ticket has an address of its own.
    `ticket ${inject(ActivatedRoute).snapshot.url.join('/')}`,
    { DepartmentID: this.DepartmentID, Subject: this.Subject, description: this.description },
  );

  /**
   * Says nothing until the first attempt to submit, so an untouched form shows no mistakes. Text
   * of spaces alone counts as missing.
   */
  protected mistakeIn(text: string): string {
    return this.submitted() && !text.trim() ? 'MOREDETAILS' : '';
  }

  async submit(): Promise<void> {
    // The button stays clickable while it is busy, so a second press has to end here, or the
    // ticket would go out twice.
    if (this.isBusy()) return;
    // Set before the check, so that the mistakes show and `firstMistake` has a field to lead to.
    this.submitted.set(true);
    // Undefined means a message, which needs no subject. With null, when the departments are not
    // known yet, a subject is already required.
    if (
      !this.description().trim() ||
      (this.ddlDepartment() !== undefined && !this.Subject().trim())
    ) {
      return this.focus(firstMistake);
    }
    this.isBusy.set(true);
    const { _alertService, _globalErrorHandler } = this._base;
    _alertService.hide();
    const [module, page] = this.place();
    // The file goes first, because the ticket carries its address. If saving fails, `send` isn't
    // called and no ticket goes out without its attachment.
    const saved = this.files.save(this.file(), 'Support');
    try {
      const FileURL = await _globalErrorHandler.watched(saved, module, page, 'submit()');
      this.log(this.logKey(), _('TICKETSUBMITE'));
      // No choice is '' and goes out as 0; a chosen "7" stays "7".
      await this.send()({
        FileURL,
        Subject: this.Subject(),
        description: this.description(),
        DepartmentID: this.DepartmentID() || 0,
      });
      // Emptied before `sent`, because the page may navigate at once, and a file that was still
      // chosen would make it ask whether to leave.
      this.empty();
      this.sent.emit();
    } catch (error) {
      this.isBusy.set(false);
      // A refused file brings its own reason; any other failure, or a refusal without a message,
      // gets the general words. When `sentInVain` returns true, no alert is shown here.
      const reason = error instanceof FileRefused && error.message;
      if (!this.writing.sentInVain(error))
        _alertService.error(reason || 'SOMETHING_WENT_WRONG', true);
    }
    this.isBusy.set(false);
  }

  /**
   * Emptied before navigating, so the question about a chosen file doesn't come up. The kept words
   * are dropped too, and don't return on the next visit.
   */
  protected cancel(): void {
    this.log(this.logKey(), _('TICKETCANCEL'));
    this.empty();
    this._base._navigation.navigate(['/index']);
  }

  private empty(): void {
    this.writing.forget();
    // Without this the emptied fields would at once be marked as missing their text.
    this.submitted.set(false);
    for (const field of [this.Subject, this.description, this.DepartmentID]) field.set('');
    this.file.set(null);
  }
}
