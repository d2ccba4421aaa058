// What index.html asks the server for before the app's scripts have come (src/app/early).
const page = globalThis as { earlyAnswers?: Map<string, Promise<unknown>> };

export const keepEarly = (address: string, answer: Promise<unknown>): void =>
  void (page.earlyAnswers ??= new Map()).set(address, answer);

/** Each answer counts once: whoever asks again wants to know what holds now. */
export function takeEarly<T>(address: string): Promise<T> | undefined {
  const answer = page.earlyAnswers?.get(address);
  page.earlyAnswers?.delete(address);
  return answer as Promise<T> | undefined;
}
