import { inject, signal, type Signal } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { Switches } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { Latest } from '@/core/latest';
import { onArrivals } from '@/core/learning/arrivals';
import { LateAnswer } from '@/core/server/late-answer';

/** What a widget's box has to know of its data. */
export interface WidgetData {
  value: Signal<unknown>;
  waiting: Signal<boolean>;
  failed: Signal<boolean>;
  again: () => Promise<void>;
}

/**
 * What a widget shows. A load that fails is repeated by itself, but only `repeats` times in the
 * widget's life; after that the learner decides. `failure` is how the error log names it. Call this in a
 * constructor or as a field.
 */
export function widgetData<T, Question = void>(
  ask: (question: Question) => Observable<T>,
  failure?: readonly [module: string, page: string, operation: string],
  repeats = 2,
): Latest<T, Question> {
  const { _commonService, _globalErrorHandler } = inject(BaseComponentHelper);
  let left = repeats;
  const data = new Latest(async (question: Question) => {
    await _commonService.isAppInitialized();
    for (;;) {
      try {
        return await firstValueFrom(ask(question));
      } catch (error) {
        if (failure) _globalErrorHandler.logError(error, ...failure);
        if (left === 0 || error instanceof LateAnswer) throw error;
        left -= 1;
      }
    }
  });
  onArrivals(() => data.again());
  return data;
}

/** The class by which the organisation's style sheets show, hide or place a widget. */
export function widgetClass(key: SwitchKey): Signal<string> {
  const found = signal('');
  const switches = inject(Switches);
  void inject(BaseComponentHelper)
    ._commonService.isAppInitialized()
    .then(() => found.set(`${key}_${switches.value(key)}`));
  return found;
}
