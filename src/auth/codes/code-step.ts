import { inject, signal } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { Switches } from '@/core/domain/switches';
import { CodeNotice } from './code-notice';
import {
  type CodeRequestOutcome,
  type CodeVerdict,
  plainCode,
  requestMistake,
  verdictMistake,
} from './code-rules';
import { type CodeDesk, type CodeOwner, CodeService } from './code-service';
import { Questions } from './questions';
import { ResendWait } from './resend-wait';

/** Whose code it is, and from which desk. */
export interface CodeFor {
  desk: CodeDesk;
  owner: CodeOwner;
  /** Who judges the code, where that isn't the same desk by the same names. */
  judge?: { desk: CodeDesk; owner: CodeOwner };
  /** Where the code goes, if not as usual: a translation key or a finished text. */
  hint?: string;
}

/**
 * A one-time code on its way to somebody, and what they type of it. `app-code-step` shows it. Make it
 * where a page's state is made.
 */
export class CodeStep {
  private readonly codes = inject(CodeService);
  private readonly notice = inject(CodeNotice);
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);
  private whose?: CodeFor;
  /** The code that was right: what fails after it costs no further one. */
  private proof = '';

  readonly code = signal('');
  /** The server hasn't answered yet whether it sends one. What is typed by then is checked after that. */
  readonly asking = signal<Promise<CodeRequestOutcome | undefined> | undefined>(undefined);
  /** Where the code went; empty when none is on its way. */
  readonly hint = signal('');
  /** What is wrong, as a finished text. */
  readonly mistake = signal('');
  /** Until another code may be asked for. */
  readonly wait = new ResendWait();
  /** Nobody is known by this name, so that asking again doesn't help. */
  readonly isForNobody = signal(false);

  /**
   * `questions`: the page's own, so that it asks one thing at a time. `pause`: the seconds between two
   * codes, where the organisation has none of its own.
   */
  constructor(
    readonly questions = new Questions(),
    private readonly pause = 0,
  ) {}

  /** A code is on its way already. */
  expect(whose: CodeFor): void {
    this.whose = whose;
    this.clear();
    // Whoever was asked about before may have been somebody else.
    this.isForNobody.set(false);
    this.wait.start(0);
    this.hint.set(whose.hint ?? this.notice.usual());
  }

  /** Has a code sent to somebody or, once they are known, another one. Undefined when they have gone back. */
  async ask(whose = this.whose!): Promise<CodeRequestOutcome | undefined> {
    if (this.questions.busy()) return undefined;
    this.whose = whose;
    this.mistake.set('');
    const former = this.code();
    const pause = Number(this.switches.value('txtOTPRequestTimeDuration'));
    const question = this.questions.ask(() => this.codes.request(whose.desk, whose.owner));
    this.asking.set(question);
    const outcome = await question;
    // Whoever has gone back may have asked for another one since.
    if (!outcome) return undefined;
    this.asking.set(undefined);
    this.isForNobody.set(outcome === 'unknown user');
    if (outcome === 'sent') {
      // The mail may be there before the answer is.
      const typed = this.code() === former ? '' : this.code();
      this.expect(whose);
      this.code.set(typed);
      this.wait.start(pause || this.pause);
    } else {
      this.object(requestMistake(outcome), outcome);
    }
    return outcome;
  }

  /** Undefined when nobody has judged it: there is no code yet, or somebody has gone back meanwhile. */
  async check(): Promise<CodeVerdict | undefined> {
    const question = this.asking();
    if (question && !(await question)) return undefined;
    if (this.questions.busy()) return undefined;
    this.mistake.set('');
    const code = plainCode(this.code());
    if (code && code === this.proof) return 'valid';
    if (!this.whose) {
      // The page could not even ask for one.
      this.object(_('OTPNOTSENT'));
      return undefined;
    }
    const { desk, owner } = this.whose.judge ?? this.whose;
    const verdict = await this.questions.ask(() => this.codes.check(desk, code, owner));
    if (verdict === 'valid') {
      this.proof = code;
      this.code.set(code);
    } else if (verdict) {
      this.object(verdictMistake(verdict), verdict);
    }
    return verdict;
  }

  /** What a right code has allowed came too late. Only another code helps. */
  lapse(): void {
    this.clear();
    this.object(_('CODETOOLATE'));
  }

  /** Back, whatever is on its way. */
  leave(): void {
    this.questions.leave();
    this.asking.set(undefined);
    this.clear();
  }

  private clear(): void {
    this.proof = '';
    for (const text of [this.code, this.hint, this.mistake]) text.set('');
  }

  private object(mistake: string, answer?: CodeRequestOutcome | CodeVerdict): void {
    const minutes = typeof answer === 'object' && 'minutes' in answer ? answer.minutes : 0;
    const text = this.translate.instant(minutes ? _('TOOMANYCODES') : mistake, { minutes });
    this.mistake.set(text as string);
  }
}
