import { Directive, input } from '@angular/core';

/**
 * The keys that a phone offers: `<input appKeyboard="email" />`. Lines for e-mail addresses are text fields
 * with these keys, since browsers rewrite what stands in a field of the type "email": of
 * "lee@müller.example" they make "lee@xn--mller-kva.example", which nobody types when they sign in.
 */
@Directive({
  selector: 'input[appKeyboard]',
  host: {
    '[attr.inputmode]': 'appKeyboard() || null',
    '[attr.autocapitalize]': 'correction("none")',
    '[attr.autocorrect]': 'correction("off")',
    '[attr.spellcheck]': 'correction("false")',
  },
})
export class KeyboardDirective {
  readonly appKeyboard = input<'email' | 'numeric' | ''>('');

  /** Phones would improve addresses as they do with words. */
  protected correction(none: string): string | null {
    return this.appKeyboard() === 'email' ? none : null;
  }
}
