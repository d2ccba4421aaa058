import { defer } from 'rxjs';
import { answerOf } from '@/core/server/answer-of';

/** An answer that several reports need, asked for by the first of them. After a failure the next one asks anew. */
export class AskedOnce<Answer, Question = void> {
  private readonly answers = new Map<Question, Promise<Answer>>();

  constructor(private readonly ask: (question: Question) => Promise<Answer>) {}

  get(question: Question): Promise<Answer> {
    const answer = this.answers.get(question) ?? answerOf(defer(() => this.ask(question)));
    this.answers.set(question, answer);
    answer.catch(() => this.answers.delete(question));
    return answer;
  }
}
