import { firstValueFrom, type Observable, timeout } from 'rxjs';

/** The answer to a call. One that never comes must not hold up what else waits, or the next try. */
export const answerOf = <T>(call: Observable<T>, patience = 30_000): Promise<T> =>
  firstValueFrom(call.pipe(timeout({ first: patience })));
