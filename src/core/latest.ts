import { signal } from '@angular/core';

/**
 * Keeps what `ask` brings. Only the answer to the latest question counts, however late the others come.
 * The answer to the same question stands until the next one is there, also when that fails; another
 * question takes it away at once.
 */
export class Latest<Answer, Question = void> {
  readonly value = signal<Answer | undefined>(undefined);
  /** An answer is on its way. */
  readonly waiting = signal(false);
  /** The latest question brought no answer. An older answer to it may stand all the same. */
  readonly failed = signal(false);
  private question?: { asked: Question; text: string };
  private turn = 0;

  constructor(private readonly ask: (question: Question) => Promise<Answer>) {}

  /** Resolves when the answer stands, or another question has taken its place. Never rejects. */
  async load(question: Question): Promise<void> {
    const turn = ++this.turn;
    const text = JSON.stringify(question);
    if (text !== this.question?.text) this.value.set(undefined);
    this.question = { asked: question, text };
    this.waiting.set(true);
    this.failed.set(false);
    try {
      const answer = await this.ask(question);
      if (turn !== this.turn) return;
      this.value.set(answer);
    } catch {
      if (turn !== this.turn) return;
      this.failed.set(true);
    }
    this.waiting.set(false);
  }

  /** Asks the latest question once more. */
  async again(): Promise<void> {
    if (this.question) await this.load(this.question.asked);
  }
}
