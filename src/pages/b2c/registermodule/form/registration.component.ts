import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import type { PageData } from '@/core/navigation/page-entry';
import { clientFirm } from '@/environments/client-firm';
import { AlertComponent } from '@/ui/alert.component';
import { CodeEntryComponent } from '@/ui/code-entry.component';
import { DialogComponent } from '@/ui/dialog.component';
import { focusFirstMistake } from '@/ui/first-mistake';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NoticeComponent } from '@/ui/notice.component';
import { SpeakUpComponent } from '../contact/speak-up.component';
import type { Contact, RegistrationState } from './registration-state';

/** What both registrations have around their fields, which stand inside. */
@Component({
  selector: 'app-registration',
  imports: [
    AlertComponent,
    CodeEntryComponent,
    DialogComponent,
    MarkupComponent,
    NoticeComponent,
    RouterLink,
    SpeakUpComponent,
    TranslatePipe,
  ],
  templateUrl: './registration.component.html',
  styleUrl: './registration.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegistrationComponent extends BaseComponent {
  private readonly destroyed = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly switches = inject(Switches);

  readonly state = input.required<RegistrationState>();
  readonly page = input.required<PageData<unknown>>();
  /** Translation keys. */
  readonly heading = input.required<string>();
  readonly text = input.required<string>();
  readonly declaration = input.required<string>();
  /** The address of the organisation's own picture; '' for none. */
  readonly picture = input('');
  /** Whose contact form this is: investors give two names. */
  readonly hasLastName = input(false);

  protected readonly terms = signal('');
  protected readonly showsTerms = signal(false);
  protected readonly contact = signal<Contact | null>(null);
  protected readonly action = computed(() => {
    if (this.state().busy()) return 'SIGNINGUP';
    return this.state().isInMaintenance() ? 'SIGNUPNOW' : 'CONTINUE';
  });
  /** The usual form also names a mailbox. */
  protected readonly mailbox = computed(() =>
    this.state().isClientForm() ? '' : clientFirm.mailboxes.registrationSupport,
  );

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    const state = this.state();
    if (state.busy() || !state.hasAgreed()) return;
    await state.register();
    if (!this.destroyed.destroyed) focusFirstMistake(this.host, this.injector);
  }

  protected leaveCode(): void {
    this.state().leaveCode();
    const address = () => this.host.querySelector<HTMLElement>('input[type=email]')?.focus();
    afterNextRender(address, { injector: this.injector });
  }

  protected async openTerms(): Promise<void> {
    this.showsTerms.set(true);
    this.terms.set(await this.switches.value('tfTermsandconditions'));
  }

  protected openContact(): void {
    this.contact.set(this.state().contact());
  }
}
