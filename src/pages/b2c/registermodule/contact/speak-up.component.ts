/*
 * Sends a question from somebody who is registering, with a file if one is chosen. The written
 * letter and the open or closed dialog live in the registration state that comes in as an input,
 * while file, progress and outcome are kept here. Submitting checks the letter, uploads the file
 * first, then posts the message with the resulting path.
 */
import { Component, inject, input, signal } from '@angular/core';
import { _, TranslatePipe, TranslateService } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { answerOf } from '@/core/server/answer-of';
import { FileRefused } from '@/core/server/file-store';
import { AttachmentComponent } from '@/ui/attachment.component';
import { DialogComponent } from '@/ui/dialog.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import {
  B2cRegistrationService,
  mobileDigits,
} from '../../consumerservices/consumer-services.exports';
import { EntryComponent } from '../form/entry.component';
import type { RegistrationState } from '../form/registration-state';
import { utcOffset } from './utc-offset';

/** Lets people who can't get on with their registration ask for help. */
@Component({
  selector: 'app-speak-up',
  imports: [
    AttachmentComponent,
    ControlDirective,
    DialogComponent,
    EntryComponent,
    FieldComponent,
    TranslatePipe,
  ],
  templateUrl: './speak-up.component.html',
  styles: `
    .names {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(200px, 100%), 1fr));
      gap: var(--gap);
    }
  `,
})
export class SpeakUpComponent extends BaseComponent {
  private readonly _registrationService = inject(B2cRegistrationService);
  private readonly focus = focusNext();
  private readonly translate = inject(TranslateService);

  readonly state = input.required<RegistrationState>();

  protected readonly file = signal<File | null>(null);
  protected readonly busy = signal(false);
  protected readonly isFailed = signal(false);
  /** What the server says to a message that has arrived. */
  protected readonly thanks = signal('');
  /** Why its file didn't. */
  protected readonly fileRefusal = signal('');

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    // A second submit while the first is under way would send the question twice.
    if (this.busy()) return;
    if (!this.state().letter.check()) return this.focus(firstMistake);
    this.busy.set(true);
    this.isFailed.set(false);
    try {
      // The letter is emptied only after the message has gone through; after a failure it stays
      // for another try.
      this.thanks.set(await this.send());
      this.clear();
    } catch {
      this.isFailed.set(true);
    }
    // Reached after success and failure alike, as the catch lets nothing out.
    this.busy.set(false);
  }

  /** What is written stays until it is sent, or given up. */
  protected close(): void {
    this.state().isWriting.set(false);
    this.thanks.set('');
    this.fileRefusal.set('');
  }

  protected clear(): void {
    this.state().letter.clear();
    this.file.set(null);
    this.isFailed.set(false);
  }

  /** A file that the server doesn't keep holds nobody's question back. */
  private async send(): Promise<string> {
    const { hasLastName, letter } = this.state();
    // LastName is taken out here and goes back into the message only where the form has such a
    // field.
    const { LastName, ...values } = letter.values();
    const file = this.file();
    // Null without a file and '' for a refused one; both are sent as an empty FilePath.
    const FilePath = file && (await this.watched(this.upload(file), 'SpeakUpDetail()'));
    const answer = this._registrationService.postspeakUp({
      ...values,
      MobileNo: mobileDigits(values.MobileNo),
      EmailID: values.EmailID.trim(),
      ...(hasLastName && { LastName }),
      Speakup: 1,
      FilePath: FilePath ?? '',
      TimeZone: utcOffset(),
      Ref_Domain_ID: this._base._appSessionObject.domainId,
    });
    const [row] = await this.watched(answerOf(answer), 'SavData()');
    // Without a row, or with an empty message in it, the translation key stands in.
    return row?.message || _('SPEAKUPSENT');
  }

  /**
   * Reports under the page name that fits the form: register_template_2.component with a last
   * name, register_template_1.component without.
   */
  private watched<T>(answer: Promise<T>, operation: string): Promise<T> {
    const page = `register_template_${this.state().hasLastName ? 2 : 1}.component`;
    return this._base._globalErrorHandler.watched(answer, 'registermodule', page, operation);
  }

  /**
   * Gives the decrypted path of the stored file. Only a FileRefused becomes a notice and an empty
   * path; another error goes on to submit, and the message isn't posted.
   */
  private async upload(file: File): Promise<string> {
    try {
      const path = await this._registrationService.speakUpFileUploade(file);
      return await this._base._commonService.decryptUrlString(path);
    } catch (error) {
      if (!(error instanceof FileRefused)) throw error;
      this.fileRefusal.set(error.message || (this.translate.instant('TECHNICALISSUE') as string));
      return '';
    }
  }
}
