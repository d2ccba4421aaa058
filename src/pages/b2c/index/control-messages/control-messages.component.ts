/*
 * Turns the first error of a form control into a text, and follows the control's events to keep it
 * current.
 */
import { Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';
import { ValidationMessages } from './validation-messages';

/** What is wrong with a field, once somebody has been there: `<control-messages [control]="name" />` */
@Component({
  selector: 'control-messages',
  template: `
    @if (errorMessage !== null) {
      <p class="error_msg" role="alert">{{ errorMessage }}</p>
    }
  `,
})
export class ControlMessagesComponent {
  readonly control = input.required<AbstractControl>();
  /**
   * A control's errors aren't signals, so each event has to wake the computed message. The new
   * object matters: the same control again would count as no change.
   */
  private readonly changes = toSignal(
    toObservable(this.control).pipe(
      switchMap((control) =>
        control.events.pipe(
          startWith(null),
          map(() => ({ control })),
        ),
      ),
    ),
  );
  private readonly message = computed(() => {
    const control = this.changes()?.control;
    const [found] = Object.entries(control?.errors ?? {});
    // An untouched, unchanged field stays quiet even when it is invalid.
    if (!found || !(control?.touched || control?.dirty)) return null;
    return ValidationMessages.getValidatorErrorMessage(...found) ?? null;
  });

  get errorMessage(): string | null {
    return this.message();
  }
}
