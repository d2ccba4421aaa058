import { Directive, ElementRef, inject, input, NgModule } from '@angular/core';
import { LoggingService } from './logging-service';

/** Reports a form field that somebody has left with another value. The forms of other parts of the system use it. */
@Directive({
  selector: '[logginField]',
  host: { '(focus)': 'remember()', '(blur)': 'report()' },
})
export class FieldActivityLogDirective {
  /** What a change of this field is called. */
  readonly logginInputType = input('');

  private readonly logging = inject(LoggingService);
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private oldValue = '';

  protected remember(): void {
    this.oldValue = this.field.value;
  }

  protected report(): void {
    if (this.field.value === this.oldValue) return;
    this.logging.SaveActivityData({
      PageSession_ID: '',
      Activity: this.logginInputType(),
      FormID: this.field.form?.id ?? '',
      FieldID: this.field.id,
      OldValue: this.oldValue,
      NewValue: this.field.value,
    });
  }
}

/** Each area that logs its fields has a logging service, and so page sessions, of its own for them. */
@NgModule({
  imports: [FieldActivityLogDirective],
  exports: [FieldActivityLogDirective],
  providers: [LoggingService],
})
export class FieldActivityLogModule {}
