/*
 * Takes two texts and an optional file and sends them as one request. submit first checks both
 * texts, then uploads the file and posts the request with the path that the upload gave, so these
 * steps can't change places. Success empties the form, while a failure leaves texts and file for
 * another press. `submitted` decides whether the fields show what they lack, and `isBusy` keeps a
 * second press from sending twice.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { asksToLeave } from '@/core/navigation/leave-guard';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import { answerOf } from '@/core/server/answer-of';
import { FileRefused, FileStore } from '@/core/server/file-store';
import { keepsFields } from '@/core/session/left-words';
import { AlertComponent } from '@/ui/alert.component';
import { AttachmentComponent } from '@/ui/attachment.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { RequestNewTrainingService } from './request-new-training-service';

/** A learner who finds no class that suits them asks for one. */
@Component({
  selector: 'app-request-new-training',
  imports: [
    AlertComponent,
    AttachmentComponent,
    ControlDirective,
    FieldComponent,
    PageNameComponent,
    TranslatePipe,
  ],
  templateUrl: './request-new-training.component.html',
  styles: `
    form {
      max-width: 640px;
      padding: var(--gap-l);
    }
    header {
      display: grid;
      gap: 4px;
    }
  `,
})
export class RequestNewTrainingComponent extends BaseComponent {
  private readonly _requestNewTrainingService = inject(RequestNewTrainingService);
  private readonly files = inject(FileStore);
  private readonly focus = focusNext();

  protected readonly tenancy = inject(MultiTenancy);
  protected readonly RequestMessage = signal('');
  protected readonly DescriptionMessage = signal('');
  protected readonly attachment = signal<File | null>(null);
  /** The fields say what they lack. */
  protected readonly submitted = signal(false);
  protected readonly isBusy = signal(false);
  /**
   * Only a chosen file is named here; the two texts are handed to `writing` below.
   */
  readonly canDeactivate = asksToLeave(() => [this.attachment()?.name]);
  private readonly writing = keepsFields('class request', {
    RequestMessage: this.RequestMessage,
    DescriptionMessage: this.DescriptionMessage,
  });

  constructor() {
    super();
    // The page has nothing to fetch, so its entry resolves at once.
    onPageEnter(
      {
        key: PageKeys.PG_B2C_USER_CLASSROOMTRAINING_REQUESTNEWTRAINING,
        view: 'evt_vpv_tracking_requesttraining',
        name: pageNames.classRequest,
      },
      () => Promise.resolve(),
    );
  }

  /**
   * Gives a translation key, or nothing before the first attempt to send. Only empty text is a
   * mistake; spaces pass.
   */
  protected mistakeIn(text: string): string {
    return this.submitted() && !text ? 'MOREDETAILS' : '';
  }

  protected async submit(): Promise<void> {
    // Set before the check, so that mistakeIn can name the empty fields when the check fails.
    this.submitted.set(true);
    if (!this.RequestMessage() || !this.DescriptionMessage()) {
      this.focus(firstMistake);
      return;
    }
    if (this.isBusy()) return;
    this.isBusy.set(true);
    this._base._alertService.hide();
    try {
      // The inner await comes first: if the upload fails, nothing is posted.
      await this.saveData(await this.upload());
      this._base._alertService.success('REQUESTNEWTRAININGSUBMIT', true);
      this.writing.forget();
      // Otherwise the emptied fields would at once be shown as mistakes.
      this.submitted.set(false);
      this.RequestMessage.set('');
      this.DescriptionMessage.set('');
      this.attachment.set(null);
    } catch (error) {
      // Released here as well, because the return below skips the last line of the method.
      this.isBusy.set(false);
      // Only a refused file brings its own message to the learner; any other error leads to the
      // general one.
      const reason = error instanceof FileRefused && error.message;
      // A true answer means that no alert is raised from here.
      if (this.writing.sentInVain(error)) return;
      this._base._alertService.error(reason || 'REQUEST_NOT_SENT', true);
    }
    this.isBusy.set(false);
  }

  protected cancel(): void {
    this._base._navigation.navigate(['/classroomtraining']);
  }

  private upload(): Promise<string> {
    const place = [
      'requestNewTrainingmodule',
      'request-new-traning.component',
      'fileChange',
    ] as const;
    // Runs without a file too; save is then given null. The fixed tuple lets `place` be spread
    // over the remaining parameters.
    return this._base._globalErrorHandler.watched(
      this.files.save(this.attachment(), 'TMS'),
      ...place,
    );
  }

  private async saveData(RequestFilePath: string): Promise<void> {
    const { domainId, userId } = this._base._appSessionObject;
    const request = this._requestNewTrainingService.postRequestNewTrainingDetails({
      RequestFilePath,
      RequestMessage: this.RequestMessage(),
      DescriptionMessage: this.DescriptionMessage(),
      DomainID: domainId,
      Ref_User_ID: userId,
    });
    const place = [
      'request-new-traningmodule',
      'request-new-traning.omponent',
      'submit()',
    ] as const;
    // Awaited, so that a failed request reaches the catch in submit and the form isn't emptied.
    await this._base._globalErrorHandler.watched(answerOf(request), ...place);
  }
}
