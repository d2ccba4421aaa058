import { HttpClient } from '@angular/common/http';
import { type EnvironmentProviders, inject, Injectable, type Provider } from '@angular/core';
import {
  provideTranslateLoader,
  provideTranslateService,
  type TranslateLoader,
  type TranslationObject,
} from '@ngx-translate/core';
import { type Observable, timeout } from 'rxjs';
import * as StoredKeys from '../session/stored-keys';
import { languageTag } from './language-tag';

/** Longer than the slowest connection should take: the page may wait for nothing else. */
const patience = 15_000;

/** The texts of a language, each file complete (scripts/texts.mjs). */
@Injectable()
export class LanguageFiles implements TranslateLoader {
  private readonly http = inject(HttpClient);

  getTranslation(code: string): Observable<TranslationObject> {
    return this.http.get<TranslationObject>(`./assets/i18n/${code}.json`).pipe(timeout(patience));
  }
}

/** The app's translations. They begin in the language that the last visit ended in. */
export function provideLanguage(): (Provider | EnvironmentProviders)[] {
  return [
    provideTranslateService({
      lang: languageTag(localStorage.getItem(StoredKeys.language)) || 'en',
      loader: provideTranslateLoader(LanguageFiles),
    }),
  ];
}
