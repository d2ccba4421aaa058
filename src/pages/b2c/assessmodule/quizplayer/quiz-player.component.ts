import { Component, computed, inject, input, output, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { EncryptedStorage } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { QuizComponent } from './quiz.component';
import type { QuizRequest } from './run/quiz-run';
import type { QuizEnd } from './run/quiz-submission';

/**
 * The place of the quiz player on a page that offers assessments. The player itself, a dialog over the
 * page, loads when the first quiz is opened.
 */
@Component({
  selector: 'app-assessment-quizplayer',
  imports: [QuizComponent, TranslatePipe],
  template: `
    @if (request(); as quiz) {
      @defer (on immediate) {
        <app-quiz [request]="quiz" (ended)="end($event)" />
      } @placeholder {
        <div class="modal-backdrop show" role="status" [attr.aria-label]="'PLEASEWAIT' | translate">
          <span class="spinner"></span>
        </div>
      } @error {
        <p class="alert alert-danger" role="alert">{{ 'QUIZ_PLAYER_MISSING' | translate }}</p>
      }
    }
  `,
  styles: `
    .modal-backdrop {
      position: fixed;
      inset: 0;
      z-index: 990;
      display: grid;
      place-items: center;
      background: var(--page);
    }
  `,
})
export class QuizPlayerComponent {
  private readonly storage = inject(EncryptedStorage);

  /** A number, or an id as addresses carry it. */
  readonly assessID = input<Id>();
  /** 0 without an assignment; left out, that of the address counts. */
  readonly assignmentID = input<Id>();
  /** "finalclose" comes last, at every end. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- hosts know it by this name
  readonly onAssessFormSubmit = output<QuizEnd>();

  /** Takes the place of `assessID` where a host sets it. */
  assessmentID?: Id;
  /** The course that the test belongs to; a learning path puts its step's module here. */
  courseID?: Id;
  private readonly linkedAssignment: Id;
  /** "adlp" for an assessment that drives a learning path. */
  type = 'blended';

  protected readonly request = signal<QuizRequest | null>(null);
  /** A quiz lies over the page, which can't be left meanwhile. */
  readonly isOpen = computed(() => this.request() !== null);

  constructor() {
    const params = inject(ActivatedRoute).snapshot.paramMap;
    const assignmentID = this.plainId(params.get('assignmentID'));
    const assessmentID = this.plainId(params.get('assessmentID') ?? params.get('assessID'));
    // Such an address asks for the quiz itself. Of what type it is, the server knows.
    if (assignmentID && assessmentID) this.request.set({ assessmentID, assignmentID, type: '' });
    this.linkedAssignment = assignmentID;
  }

  /** Opens the quiz. Hosts set the fields above before. */
  loadAssessmentDataAndInitialize(): void {
    this.request.set({
      assessmentID: this.plainId(this.assessmentID) || this.plainId(this.assessID()),
      assignmentID: this.assignmentID() ?? this.linkedAssignment,
      courseID: this.courseID,
      type: this.type.toLowerCase(),
    });
  }

  protected end(how: QuizEnd): void {
    if (how === 'finalclose') this.request.set(null);
    this.onAssessFormSubmit.emit(how);
  }

  private plainId(id: Id | null | undefined): number {
    if (Number(id)) return Number(id);
    try {
      return Number(this.storage.decrypt(String(id ?? ''))) || 0;
    } catch {
      return 0;
    }
  }
}
