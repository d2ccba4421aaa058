import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  input,
  output,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { plainCode } from '@/auth/codes/codes.module';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { readyToType } from '@/ui/ready-to-type';
import { mobileDigits } from '../../consumerservices/consumer-services.module';
import { isOfAccount } from './existing-account';
import type { FormEntries } from './form-entries';

/**
 * A line to type in: `<app-entry [form]="form" name="EmailID" label="EMAIL" type="email" />`. Where an
 * account exists already, it leads to the sign-in.
 */
@Component({
  selector: 'app-entry',
  imports: [ControlDirective, FieldComponent, RouterLink, TranslatePipe],
  template: `
    <app-field [label]="label()" [hint]="hint()" [optional]="optional()" [mistake]="mistake()">
      <span class="line" [class.prefixed]="prefix()">
        @if (prefix(); as prefix) {
          <span class="quiet" aria-hidden="true">{{ prefix }}</span>
        }
        <input
          #typed
          appControl
          [name]="name()"
          [type]="type()"
          [inputMode]="digits() ? 'numeric' : ''"
          [attr.autocomplete]="autocomplete()"
          [attr.autocapitalize]="type() === 'email' ? 'none' : null"
          [attr.max]="max()"
          [readOnly]="fixed()"
          [value]="form().values()[name()]"
          (input)="form().type(name(), typed.value)"
          (change)="leave(typed.value)"
        />
      </span>
    </app-field>
    @if (leadsIn()) {
      <a class="small" routerLink="/b2chome">{{ 'SIGNINTHERE' | translate }}</a>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .prefixed {
      display: flex;
      align-items: center;
      gap: var(--gap-s);
      /* Codes and numbers read in one direction everywhere. */
      direction: ltr;
    }
    input[readonly] {
      background: var(--page);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EntryComponent<Name extends string> {
  readonly form = input.required<FormEntries<Name>>();
  readonly name = input.required<Name>();
  readonly label = input.required<string>();
  readonly hint = input('');
  readonly optional = input(false, { transform: booleanAttribute });
  readonly type = input<'text' | 'email' | 'tel' | 'date'>('text');
  readonly autocomplete = input('off');
  readonly max = input<string>();
  /** Stands before the entry and is no part of it. */
  readonly prefix = input('');
  /** Nothing but digits counts, however somebody writes them. */
  readonly digits = input(false, { transform: booleanAttribute });
  readonly fixed = input(false);
  /** The form begins here. */
  readonly first = input(false, { transform: booleanAttribute });
  /** Somebody has changed the entry and gone on. */
  readonly changed = output();

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('typed');
  protected readonly mistake = computed(() => this.form().mistakes()[this.name()] ?? '');
  protected readonly leadsIn = computed(() => isOfAccount(this.mistake()));

  constructor() {
    readyToType(computed(() => (this.first() ? this.field() : undefined)));
  }

  protected leave(typed: string): void {
    const plain = this.type() === 'tel' ? mobileDigits : plainCode;
    if (this.digits()) this.form().type(this.name(), plain(typed));
    this.form().leave(this.name());
    this.changed.emit();
  }
}
