import { booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';
import {
  isPlainText,
  type NumberForm,
  takesDecimal,
  takesNumberKey,
  takesPlainKey,
  takesShortNumber,
  validNumber,
} from './field-rules';

const fieldOf = (event: Event) => event.target as HTMLInputElement;
const pasted = (event: ClipboardEvent) => event.clipboardData?.getData('text/plain') ?? '';

/** One to three digits. */
@Directive({ selector: '[myNumberOnly]', host: { '(keydown)': 'check($event)' } })
export class NumberOnlyDirective {
  check(event: KeyboardEvent): void {
    if (!takesShortNumber(fieldOf(event).value, event.key)) event.preventDefault();
  }
}

@Directive({ selector: '[decimalOnly]', host: { '(keydown)': 'check($event)' } })
export class DecimalOnlyDirective {
  check(event: KeyboardEvent): void {
    if (!takesDecimal(fieldOf(event).value, event.key)) event.preventDefault();
  }
}

/** A whole number or a decimal, with or without a sign. What is none becomes 0. */
@Directive({
  selector: '[Numbers]',
  host: { '(keydown)': 'check($event)', '(change)': 'keep()', '(paste)': 'paste($event)' },
})
export class NumbersDirective {
  readonly allowDecimals = input(true, { transform: booleanAttribute });
  readonly allowSign = input(false, { transform: booleanAttribute });
  readonly decimalSeparator = input('.');
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  check(event: KeyboardEvent): void {
    const { value, selectionStart } = this.field;
    if (!takesNumberKey(this.form(), value, selectionStart ?? 0, event)) event.preventDefault();
  }

  paste(event: ClipboardEvent): void {
    event.preventDefault();
    this.keep(pasted(event));
  }

  keep(text = this.field.value): void {
    const value = validNumber(this.form(), text);
    if (value === this.field.value) return;
    this.field.value = value;
    // The form that the field belongs to learns of values by this event.
    this.field.dispatchEvent(new Event('input', { bubbles: true }));
  }

  private form(): NumberForm {
    return {
      allowDecimals: this.allowDecimals(),
      allowSign: this.allowSign(),
      decimalSeparator: this.decimalSeparator(),
    };
  }
}

/** Text without special characters, and without digits where they are not wanted. */
@Directive({
  selector: '[splCharRestrict]',
  host: { '(keydown)': 'check($event)', '(paste)': 'paste($event)' },
})
export class SplCharRestrictDirective {
  readonly AllowNumber = input(true, { transform: booleanAttribute });
  readonly AllowSpecialChar = input<string | string[]>([]);

  check(event: KeyboardEvent): void {
    if (!takesPlainKey(this.form(), fieldOf(event).value, event.key)) event.preventDefault();
  }

  paste(event: ClipboardEvent): void {
    if (!isPlainText(this.form(), pasted(event))) event.preventDefault();
  }

  private form() {
    return { AllowNumber: this.AllowNumber(), AllowSpecialChar: this.AllowSpecialChar() };
  }
}
