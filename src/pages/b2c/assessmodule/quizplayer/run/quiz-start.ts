import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { PendingAttempts } from '@/core/learning/pending-attempts';
import { answerOf } from '@/core/server/answer-of';
import { activityLog } from '@/logging/activity-log';
import { isSame, readText, readWord } from '@/wire/answers';
import { heldNames } from '@/wire/page-locks';
import {
  AssessmentSharedDataService,
  type ObjectLastActionRow,
} from '../../assessment-shared-data-service';
import type { Quiz, QuizResumeRecord } from '../quiz';
import { instructionsOf } from './instructions';
import { LastSave } from './last-save';
import { grouped, mixed } from './order';
import { QuizClock } from './quiz-clock';
import { failureText, QuizDiagnostics } from './quiz-diagnostics';
import { QuizRun } from './quiz-run';
import { QuizSaver } from './quiz-saver';
import { decipherAttempt, decipherQuiz } from './quiz-source';
import { QuizSubmission } from './quiz-submission';
import { clockOf, limitAfterResume, timeFor } from './timing';

/** How often the server is asked to count the attempt. */
const attemptCalls = 4;

/** After any other failure the server may have counted the attempt, and would count it again. */
const hasNotCounted = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse &&
  ((failure.status >= 400 && failure.status < 500) || failure.status === 503);

/** From the learner's press to the first question: may they, do they go on, have they read? */
@Injectable()
export class QuizStart {
  private readonly clock = inject(QuizClock);
  private readonly diagnostics = inject(QuizDiagnostics);
  private readonly lastSave = inject(LastSave);
  private readonly log = activityLog({ type: 'ASSESS' });
  private readonly pending = inject(PendingAttempts);
  private readonly run = inject(QuizRun);
  private readonly saver = inject(QuizSaver);
  private readonly server = inject(AssessmentSharedDataService);
  private readonly submission = inject(QuizSubmission);
  private readonly translate = inject(TranslateService);

  /** The press on "begin" is being answered. */
  readonly isBeginning = signal(false);
  /** The learner has been asked whether to go on, and there was nothing that could. */
  private isResumeSettled = false;
  /** The server has said whether a saved attempt waits. */
  private isChecked = false;

  /** Also tries again. */
  async start(): Promise<void> {
    const { run } = this;
    run.goTo('loading');
    if (await this.isOpenElsewhere()) return;
    this.isResumeSettled = this.isChecked = false;
    const { assessmentID, type } = run.request();
    if (!type && !(await this.findType())) return;
    await this.pending.deliver();
    if (run.isOver) return;
    const earlier = this.pending.waitingFor(assessmentID);
    if (earlier && !this.pending.isRefused(earlier)) {
      return this.submission.sendFirst(earlier, () => void this.check());
    }
    await this.check();
  }

  /** The learner has read the instructions. */
  async instructionRead(): Promise<void> {
    const { run } = this;
    if (run.stage() !== 'instructions' || this.isBeginning()) return;
    this.isBeginning.set(true);
    run.alert.set('');
    try {
      if (await this.isOpenElsewhere()) return;
      const row = await this.standing();
      if (run.isOver || this.isHeldBack(row)) return;
    } catch {
      // A saved attempt may wait that nobody knows of, and a new one would take its place.
      if (run.canResume() && !this.isChecked) return run.alert.set(_('QUIZ_CANT_BEGIN'));
    } finally {
      this.isBeginning.set(false);
    }
    void this.setAttemptCount();
    this.begin(0, this.firstLimit());
  }

  /** Goes on with the saved attempt: the same page, the same answers and the time that was left. */
  async resumeAssessment(): Promise<void> {
    const { run } = this;
    run.goTo('loading');
    try {
      const saved = await this.lastSave.loadNewest();
      if (run.isOver) return;
      this.isResumeSettled = true;
      const record = decipherAttempt(saved);
      if (record) this.goOnWith(record, saved);
      else await this.loadQuiz();
    } catch {
      this.run.goTo('failed', _('UNABLE_TO_RESUME'));
    }
  }

  /** A second window would end the attempt that runs in the first one. */
  private async isOpenElsewhere(): Promise<boolean> {
    const isOpen = (await heldNames()).has(this.run.lock);
    if (isOpen) this.run.goTo('refused', _('QUIZ_OPEN_ELSEWHERE'));
    return isOpen;
  }

  /** For a quiz that an address has asked for. False when there is none. */
  private async findType(): Promise<boolean> {
    const { domainID, request } = this.run;
    const { assessmentID, assignmentID } = request();
    try {
      const rows = await this.server.getAssessmentDetails(domainID, assessmentID, assignmentID);
      const row = rows.find(({ id }) => isSame(id, assessmentID));
      if (row) request.update((one) => ({ ...one, type: row.type.toLowerCase() }));
      else this.run.goTo('refused', this.translate.instant('ASSESSMENT_NOT_FOUND'));
      return !!row;
    } catch {
      this.run.goTo('failed', _('ASSESSMENT_NOT_REACHED'));
      return false;
    }
  }

  private async check(): Promise<void> {
    this.run.goTo('loading');
    try {
      const row = await this.standing();
      if (this.run.isOver || this.isHeldBack(row)) return;
      this.isChecked = true;
    } catch {
      // The check comes again before the attempt begins.
    }
    await this.loadQuiz();
  }

  private async standing(): Promise<ObjectLastActionRow | undefined> {
    await this.lastSave.bring();
    const { domainID, request } = this.run;
    const rows = await answerOf(this.server.getResumeStatus(domainID, request().assessmentID));
    return rows?.[0];
  }

  /** Whether something else comes before a new attempt: a saved one, or the end of the road. */
  private isHeldBack(row: ObjectLastActionRow | undefined): boolean {
    if (!row) return false;
    const availability = readText(row.ObjectAvailibility) || 'Launch';
    const canResume = row.ObjectExtraDetails === 'Resume Available' && !this.isResumeSettled;
    const word = readWord(availability);
    if (canResume && word !== 'expired') {
      // With the last attempt used up, going on is all that is left.
      if (word === 'locked') void this.resumeAssessment();
      else this.run.goTo('resumable');
      return true;
    }
    if (word === 'launch') return false;
    this.run.goTo('refused', this.translate.instant('ASSESSMENT_IS', { availability }));
    return true;
  }

  private async loadQuiz(): Promise<void> {
    const { diagnostics, run } = this;
    const { assessmentID, assignmentID, type } = run.request();
    run.goTo('loading');
    diagnostics.saveLog('domanId', run.domainID);
    diagnostics.saveLog('assessmentID', assessmentID);
    diagnostics.saveLog('assessID', assessmentID);
    diagnostics.saveLog('UserCode', run.userCode);
    diagnostics.saveLog('logDateTime', new Date());
    let quiz: Quiz | null;
    try {
      quiz = decipherQuiz(
        await answerOf(
          this.server.getAssessmentQuestionList(assessmentID, run.domainID, type, assignmentID),
        ),
      );
    } catch (error) {
      this.run.goTo('failed', _('AMS_GETQB_FAIL'));
      const code = 'Error_Assessment_Quiz_Get_Questions_Failed';
      diagnostics.saveLog(code, failureText(error));
      return void diagnostics.sendEmail(code, error);
    }
    if (run.isOver) return;
    const ready = quiz && grouped(mixed(quiz));
    if (!quiz || !ready?.questions.length) return run.goTo('failed', _('NOQUESTFOUND'));
    diagnostics.saveLog('AssessmentName', quiz.name);
    run.instructions.set(instructionsOf(quiz));
    const { config } = ready;
    run.quiz.set({
      ...ready,
      config: { ...config, duration: (Number(config.duration) || 0) * 60 },
    });
    run.goTo('instructions');
    this.log({
      section: 'LAUNCHASSES',
      action: 'LAUNCHASSESCLICKED',
      message: 'USERCLICKEDONLAUNCHASSESS',
      object: quiz.name,
    });
  }

  private goOnWith(record: QuizResumeRecord, activity: string): void {
    const { quiz, pager } = record;
    const limit = limitAfterResume(record);
    const isWholeTest = clockOf(quiz.config) === 'test';
    const duration = isWholeTest ? record.durationRemain : quiz.config.duration;
    this.run.quiz.set({ ...quiz, config: { ...quiz.config, duration } });
    this.saver.takeUp(activity);
    this.begin(pager.index, limit, record.timeElapsed);
  }

  private firstLimit(): number {
    const { config, questions } = this.run;
    const { duration } = config()!;
    if (clockOf(config()!) === 'question') return timeFor(questions()[0]!, config()!);
    return clockOf(config()!) === 'test' ? duration : 0;
  }

  private begin(index: number, limit: number, usedBefore = 0): void {
    // What the server has refused must not end this attempt at the next visit.
    const refused = this.pending.waitingFor(this.run.request().assessmentID);
    if (refused) this.pending.forget(refused);
    this.run.goTo('quiz');
    this.run.show(index);
    this.clock.reset(usedBefore);
    this.clock.start(limit);
    this.saver.save();
  }

  /** The attempt counts from now on. The learner goes on also when the server doesn't take it. */
  private async setAttemptCount(): Promise<void> {
    const { diagnostics, run, server } = this;
    const { assessmentID, assignmentID } = run.request();
    diagnostics.saveLog('SetAttempt', 'InProgress');
    let failure: unknown;
    let entry = '';
    for (let call = 1; call <= attemptCalls; call++) {
      try {
        const answer = await firstValueFrom(
          server.setAssessmentAttemptCount(
            run.domainID,
            assessmentID,
            assignmentID,
            run.questions().length,
          ),
        );
        if (answer?.message === 'Success') {
          return diagnostics.saveLog('Attempt_Success', answer.message);
        }
        failure = answer;
        entry = 'Failed';
      } catch (error) {
        failure = error;
        entry = failureText(error);
        if (!hasNotCounted(error)) break;
      }
    }
    // Who has handed in meanwhile, or goes on elsewhere, reads about that.
    if (run.stage() === 'quiz') run.alert.set(_('AMS_ATMPT_FAIL'));
    const code = 'Error_Assessment_Quiz_Attempt_Failed';
    diagnostics.saveLog(code, entry);
    await diagnostics.sendEmail(code, failure);
  }
}
