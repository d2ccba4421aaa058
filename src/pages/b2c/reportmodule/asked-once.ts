import { defer, type Observable } from 'rxjs';
import { answerOf } from '@/core/server/answer-of';

/** The answer to a question about many people, for which a large organisation's server takes its time. */
export const reportOf = <T>(call: Observable<T>): Promise<T> => answerOf(call, 3 * 60_000);

/** An answer that several reports need, asked for by the first of them. After a failure the next one asks anew. */
export class AskedOnce<Answer, Question = void> {
  private readonly answers = new Map<Question, Promise<Answer>>();

  constructor(private readonly ask: (question: Question) => Promise<Answer>) {}

  get(question: Question): Promise<Answer> {
    const answer = this.answers.get(question) ?? reportOf(defer(() => this.ask(question)));
    this.answers.set(question, answer);
    answer.catch(() => this.answers.delete(question));
    return answer;
  }
}
