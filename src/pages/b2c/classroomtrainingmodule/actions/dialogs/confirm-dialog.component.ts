/*
 * Asks a yes-or-no question before an answer to a class goes out. The action's control and role
 * choose the wording when the dialog is built, and the remaining fields follow from that choice,
 * so their order of declaration matters. A question that wants a reason keeps the confirming
 * button disabled until one is typed. Confirming hands the matching server call to send, and a
 * refusal closes the dialog.
 */
import { Component, computed, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ServerDatePipe } from '@/core/language/server-date';
import { DialogComponent } from '@/ui/dialog.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import type { Control } from '../controls';
import type { Result } from '../training-actions';
import { ActionDialog } from './action-dialog';

/**
 * The strings are translation keys. The first of the answers labels the button that confirms, the
 * second the one that closes.
 */
interface Question {
  heading: string;
  text: string;
  /**
   * When it is left out, no reason field is shown and the dialog can be confirmed at once.
   */
  asksWhy?: boolean;
  /** "Yes" and "No", unless given. */
  answers?: [yes: string, no: string];
}

/**
 * CANCEL and REJECT have to stay here: the trainer's variants below spread them while the module
 * loads and so inherit asksWhy and, for REJECT, its button labels.
 */
const questions: Partial<Record<Control, Question>> = {
  CANCEL: {
    heading: 'CONFIRMTRAININGCANCELLATION',
    text: 'SURECANCELTRAINING',
    asksWhy: true,
  },
  ENROLL: {
    heading: 'CONFIRMTRAININGENROLLMENT',
    text: 'SUREENROLLTRAINING',
  },
  ACCEPT: {
    heading: 'CONFIRMTRAININGACCEPTANCE',
    text: 'SUREACCEPTTRAINING',
  },
  REJECT: {
    heading: 'CONFIRMTRAININGREJECTION',
    text: 'SUREREJECTTRAINING',
    asksWhy: true,
    answers: ['SUBMIT', 'CANCEL'],
  },
  INITIATE_FEEDBACK: {
    heading: 'CONFIRMINITIATEFEEDBACK',
    text: 'SURECONFIRMINITIATEFEEDBACK',
  },
};

/** A trainer gives up teaching; the class goes on. */
const trainersQuestions: Partial<Record<Control, Question>> = {
  CANCEL: { ...questions.CANCEL!, heading: 'GIVE_UP_TEACHING', text: 'GIVE_UP_TEACHING_TEXT' },
  REJECT: { ...questions.REJECT!, text: 'DECLINE_TEACHING_TEXT' },
};

/** Asks once more before an answer goes out, and why somebody doesn't come. */
@Component({
  selector: 'app-training-confirm',
  imports: [ControlDirective, DialogComponent, FieldComponent, ServerDatePipe, TranslatePipe],
  template: `
    <app-dialog [heading]="question.heading | translate" [open]="true" (closed)="close()">
      <div class="stack">
        <p>
          <b>{{ training.TrainingName }}</b>
          @for (day of training.days; track day) {
            <br />{{ day | serverDate: 'EEEE, day' }}
          }
        </p>
        <p>{{ (onlyWaiting ? 'ONLY_WAITING_PLACES' : question.text) | translate }}</p>
        @if (question.asksWhy) {
          <app-field label="REASON" hint="REQUIREDFIELD">
            <textarea
              appControl
              rows="3"
              maxlength="500"
              [value]="reason()"
              (input)="reason.set($any($event.target).value)"
            ></textarea>
          </app-field>
        }
      </div>
      <button dialogAction type="button" class="btn" (click)="close()">
        {{ answers[1] | translate }}
      </button>
      <button
        dialogAction
        type="button"
        class="btn main"
        [disabled]="!isComplete()"
        [attr.aria-busy]="isBusy()"
        (click)="confirm()"
      >
        {{ (isBusy() ? 'Please wait' : answers[0]) | translate }}
      </button>
    </app-dialog>
  `,
})
export class ConfirmDialogComponent extends ActionDialog {
  /**
   * The trainer's wording wins where there is one. A trainer's ACCEPT has none, so it falls
   * through to the common question. The control must have an entry in questions, because the next
   * field reads the result straight away.
   */
  protected readonly question =
    (this.action.role === 'TRAINER' && trainersQuestions[this.action.control]) ||
    questions[this.action.control]!;
  protected readonly answers = this.question.answers ?? ['YES', 'NO'];
  /** Whoever says yes to the last places should know that they are none yet. */
  protected readonly onlyWaiting =
    this.action.role === 'USER' &&
    ['ENROLL', 'ACCEPT'].includes(this.action.control) &&
    this.training.standing.freeSeats <= 0 &&
    this.training.standing.freeWaitingSeats > 0;
  /**
   * Starts with the text that unsent() handed out earlier, or empty when there is none.
   */
  protected readonly reason = signal((this.action.unsent?.[0] as string | undefined) ?? '');
  /**
   * Blanks don't count as a reason: "  " trims to nothing and keeps the button disabled.
   */
  protected readonly isComplete = computed(
    () => !this.question.asksWhy || this.reason().trim() !== '',
  );

  /**
   * The reason goes out untrimmed, as the one item that the reason field reads back at index 0. An
   * empty one gives an empty list.
   */
  protected override unsent(): readonly unknown[] {
    return this.reason() ? [this.reason()] : [];
  }

  /** "No" is an answer, too: a reason for "yes" is lost to nobody. */
  protected override close(): Promise<void> {
    this.leave();
    return Promise.resolve();
  }

  protected async confirm(): Promise<void> {
    // A refusal leaves nothing to correct here.
    if ((await this.send(() => this.answer())) === 'refused') this.leave();
  }

  private answer(): Promise<Result> {
    // ENROLL travels as SELFNOMINATE and INITIATE_FEEDBACK has a call of its own. The cast covers
    // what remains, so a control newly added to questions needs a branch here, as the compiler
    // won't ask for one.
    const { control } = this.action;
    if (control === 'INITIATE_FEEDBACK') return this.actions.initiateFeedback(this.action);
    return this.actions.acceptRejectCancelTrainingBatchbyUserManagerTrainer(
      control === 'ENROLL' ? 'SELFNOMINATE' : (control as 'ACCEPT' | 'REJECT' | 'CANCEL'),
      this.action,
      this.reason().trim(),
    );
  }
}
