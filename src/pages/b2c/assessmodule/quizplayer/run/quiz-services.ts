import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import { LastSave } from './last-save';
import { QuizClock } from './quiz-clock';
import { QuizDiagnostics } from './quiz-diagnostics';
import { QuizRun } from './quiz-run';
import { QuizSaver } from './quiz-saver';
import { QuizStart } from './quiz-start';
import { QuizSteps } from './quiz-steps';
import { QuizSubmission } from './quiz-submission';
import { QuizWindow } from './quiz-window';

/** What one run of a quiz is made of. They live and end with the player. */
export const quizServices = [
  AssessmentSharedDataService,
  LastSave,
  QuizClock,
  QuizDiagnostics,
  QuizRun,
  QuizSaver,
  QuizStart,
  QuizSteps,
  QuizSubmission,
  QuizWindow,
];
