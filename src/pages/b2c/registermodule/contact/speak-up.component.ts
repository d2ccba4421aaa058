import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  model,
  signal,
  untracked,
} from '@angular/core';
import { _, TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponent } from '@/core/base';
import { FileRefused } from '@/core/server/file-store';
import { AttachmentComponent } from '@/ui/attachment.component';
import { DialogComponent } from '@/ui/dialog.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import {
  B2cRegistrationService,
  mobileDigits,
  mobileMistake,
} from '../../consumerservices/consumer-services.module';
import { EntryComponent } from '../form/entry.component';
import { emailMistake } from '../form/field-rules';
import { FormEntries } from '../form/form-entries';
import type { Contact } from '../form/registration-state';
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
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpeakUpComponent extends BaseComponent {
  private readonly _registrationService = inject(B2cRegistrationService);
  private readonly focus = focusNext();
  private readonly translate = inject(TranslateService);

  readonly hasLastName = input(false);
  /** What the registration knows of the person; null while the form is closed. */
  readonly contact = model.required<Contact | null>();

  protected readonly form = new FormEntries(
    { MessageQuery: '', FirstName: '', LastName: '', MobileNo: '', EmailID: '' },
    (values) => {
      const { patternEmail } = this._base._commonService;
      const noName = this.hasLastName() ? _('FIRSTNAMEINREQUIRED') : _('FULLNAMEINREQUIRED');
      return {
        MessageQuery: values.MessageQuery.trim() ? '' : _('QUERYREQUIRED'),
        // Whoever the registration refuses for their name can still ask for help.
        FirstName: values.FirstName.trim() ? '' : noName,
        LastName: values.LastName.trim() || !this.hasLastName() ? '' : _('LASTNAMEREQUIRED'),
        MobileNo: mobileMistake(values.MobileNo),
        EmailID: emailMistake(values.EmailID, patternEmail),
      };
    },
  );
  protected readonly file = signal<File | null>(null);
  protected readonly busy = signal(false);
  protected readonly isFailed = signal(false);
  /** What the server says to a message that has arrived. */
  protected readonly thanks = signal('');
  /** Why its file didn't. */
  protected readonly fileRefusal = signal('');
  protected readonly isOpen = computed(() => this.contact() !== null);

  constructor() {
    super();
    effect(() => {
      const contact = this.contact();
      if (contact) untracked(() => this.form.offer(contact));
    });
  }

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    if (this.busy()) return;
    if (!this.form.check()) return this.focus(firstMistake);
    this.busy.set(true);
    this.isFailed.set(false);
    try {
      this.thanks.set(await this.send());
    } catch (error) {
      const page = `register_template_${this.hasLastName() ? 2 : 1}.component`;
      this._base._globalErrorHandler.logError(error, 'registermodule', page, 'SavData()');
      this.isFailed.set(true);
    }
    this.busy.set(false);
  }

  protected close(): void {
    this.contact.set(null);
    this.form.clear();
    this.file.set(null);
    this.isFailed.set(false);
    this.thanks.set('');
    this.fileRefusal.set('');
  }

  /** A file that the server doesn't keep holds nobody's question back. */
  private async send(): Promise<string> {
    const { LastName, ...values } = this.form.values();
    const file = this.file();
    const FilePath = file && (await this.upload(file));
    const answer = this._registrationService.postspeakUp({
      ...values,
      MobileNo: mobileDigits(values.MobileNo),
      EmailID: values.EmailID.trim(),
      ...(this.hasLastName() && { LastName }),
      Speakup: 1,
      FilePath: FilePath ?? '',
      TimeZone: utcOffset(),
      Ref_Domain_ID: this._base._appSessionObject.domainId,
    });
    const [row] = await firstValueFrom(answer);
    return row?.message || _('SPEAKUPSENT');
  }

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
