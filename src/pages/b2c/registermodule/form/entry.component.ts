/*
 * Draws one field of a registration and keeps nothing of what is typed. Label, hint, keyboard and
 * autocomplete come from `fields`, while value and mistake are read from the shared FormEntries
 * under `name`. Each keystroke goes straight into that form; when a changed entry is left, numbers
 * are cleaned, the field is marked as left and `changed` tells the parent, in this order.
 */
import {
  booleanAttribute,
  Component,
  computed,
  type ElementRef,
  input,
  output,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { plainCode } from '@/auth/codes/codes.exports';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { KeyboardDirective } from '@/ui/keyboard.directive';
import { readyToType } from '@/ui/ready-to-type';
import { mobileDigits } from '../../consumerservices/consumer-services.exports';
import { isOfAccount } from './existing-account';
import { type Field, type FieldName, fields } from './fields';
import type { FormEntries } from './form-entries';

/**
 * A line to type in: `<app-entry [form]="form" name="EmailID" />`. Where an account exists already, it
 * leads to the sign-in.
 */
@Component({
  selector: 'app-entry',
  imports: [ControlDirective, FieldComponent, KeyboardDirective, RouterLink, TranslatePipe],
  template: `
    @let field = this.field();
    <app-field
      [label]="field.label"
      [hint]="hint() || (field.hint ?? '')"
      [optional]="!!field.isOptional && !needed()"
      [mistake]="mistake()"
    >
      <span class="line" [class.prefixed]="prefix()">
        @if (prefix(); as prefix) {
          <span class="quiet" aria-hidden="true">{{ prefix }}</span>
        }
        <input
          #typed
          appControl
          [name]="name()"
          [type]="field.type ?? 'text'"
          [appKeyboard]="field.isNumber ? 'numeric' : field.isAddress ? 'email' : ''"
          [attr.autocomplete]="field.autocomplete ?? 'off'"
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
})
export class EntryComponent<Name extends string> {
  readonly form = input.required<FormEntries<Name>>();
  /**
   * Has to be a key both of the form and of `fields`, even where `as` picks another description.
   */
  readonly name = input.required<Name & FieldName>();
  /** Another of the `fields`, where this name stands for something else. */
  readonly as = input<FieldName>();
  /**
   * Goes before the hint in `fields`; '' falls back to that one.
   */
  readonly hint = input('');
  /** Here it can't be left out. */
  readonly needed = input(false);
  /**
   * Undefined leaves the attribute out. A browser still lets somebody type a later day, so the
   * form's rules have to check it too.
   */
  readonly max = input<string>();
  /** Stands before the entry and is no part of it. */
  readonly prefix = input('');
  /**
   * Read-only stops typing alone: the form can still put another value in, and the field can be
   * focused.
   */
  readonly fixed = input(false);
  /** The form begins here. */
  readonly first = input(false, { transform: booleanAttribute });
  /** Somebody has changed the entry and gone on. */
  readonly changed = output();

  /**
   * With name "FirstName" and as "FullName" the label is FULLNAME, but value and mistakes stay
   * under "FirstName".
   */
  protected readonly field = computed((): Field => fields[this.as() ?? this.name()]);
  private readonly line = viewChild.required<ElementRef<HTMLInputElement>>('typed');
  protected readonly mistake = computed(() => this.form().mistakes()[this.name()] ?? '');
  /**
   * Compares translation keys: QMYEMAILEXISTSONE brings the link to the sign-in, ENTEREMAIL
   * doesn't.
   */
  protected readonly leadsIn = computed(() => isOfAccount(this.mistake()));

  constructor() {
    // The computed puts off reading `line`, which would throw in the constructor, before there is
    // a view.
    readyToType(computed(() => (this.first() ? this.line() : undefined)));
  }

  protected leave(typed: string): void {
    const { isNumber, type } = this.field();
    const plain = type === 'tel' ? mobileDigits : plainCode;
    // The input event has already stored the text as typed, so the cleaned one replaces it. This
    // comes before `changed`, so that listeners find the cleaned number in the form.
    if (isNumber) this.form().type(this.name(), plain(typed));
    this.form().leave(this.name());
    this.changed.emit();
  }
}
