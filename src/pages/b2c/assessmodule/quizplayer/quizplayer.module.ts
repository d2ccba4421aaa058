import { NgModule } from '@angular/core';
import { QuizPlayerComponent } from './quiz-player.component';

export { QuizPlayerComponent } from './quiz-player.component';

/** The quiz player, for every page that offers an assessment. */
@NgModule({ imports: [QuizPlayerComponent], exports: [QuizPlayerComponent] })
export class AssessmentQuizPlayerModule {}
