import { clientServerDecrypt, clientServerEncrypt, cipherKey } from '@/wire/client-server-cipher';
import { environment } from '@/environments/environment';
import type { Quiz, QuizConfig, QuizOption, QuizQuestion, QuizResumeRecord } from '../quiz';

const key = (): string => cipherKey(environment.assessmentKey);

export const encipherAttempt = (record: QuizResumeRecord): string =>
  clientServerEncrypt(JSON.stringify(record), key());

/** What tells one save from all others: each begins with random digits. */
export const markOf = (save: string): string => save.slice(0, 20);

/** A saved attempt; none when the text is damaged or holds no question. */
export function decipherAttempt(text: string): QuizResumeRecord | null {
  const record = decipher(text) as QuizResumeRecord | null;
  const quiz = readQuiz(record?.quiz);
  return record && quiz && { ...record, quiz };
}

/** A quiz that nobody has begun. The server sends it as it is or enciphered. */
export function decipherQuiz(answer: unknown): Quiz | null {
  const quiz = readQuiz(typeof answer === 'string' ? decipher(answer) : answer);
  return (
    quiz && {
      ...quiz,
      config: { ...quiz.config, IsAudioMandatory: true },
      questions: quiz.questions.map((question) => ({
        ...question,
        IsQAudioMandatory: !!question.questionimage?.includes('.mp3'),
      })),
    }
  );
}

function decipher(text: string): unknown {
  try {
    return JSON.parse(clientServerDecrypt(text, key()));
  } catch {
    return null;
  }
}

/** What the client can rely on, made of what the server sent; nothing when no question is in it. */
function readQuiz(source: unknown): Quiz | null {
  const quiz = source as (Omit<Quiz, 'config'> & { config?: Partial<QuizConfig> }) | null;
  if (!quiz?.questions?.length) return null;
  return {
    ...quiz,
    config: {
      ...(quiz.config as QuizConfig),
      categories: quiz.config?.categories ?? [],
      IsResume: quiz.config?.IsResume === true,
    },
    questions: quiz.questions.map(readQuestion),
  };
}

const readQuestion = (question: QuizQuestion): QuizQuestion => ({
  ...question,
  options: (question.options as QuizOption[] | null | undefined) ?? [],
  isQuestionSeen: question.isQuestionSeen === true,
});
