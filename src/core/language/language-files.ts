import { HttpClient } from '@angular/common/http';
import { type EnvironmentProviders, inject, Injectable, type Provider } from '@angular/core';
import {
  provideTranslateLoader,
  provideTranslateService,
  type TranslateLoader,
  type TranslationObject,
} from '@ngx-translate/core';
import { catchError, type Observable } from 'rxjs';
import * as StoredKeys from '../session/stored-keys';
import { languageTag } from './language-tag';

/** The texts of a language, each file complete (scripts/texts.mjs). One without a file speaks English. */
@Injectable()
export class LanguageFiles implements TranslateLoader {
  private readonly http = inject(HttpClient);

  getTranslation(code: string): Observable<TranslationObject> {
    const texts = this.file(code);
    return code === 'en' ? texts : texts.pipe(catchError(() => this.file('en')));
  }

  private file(code: string): Observable<TranslationObject> {
    return this.http.get<TranslationObject>(`./assets/i18n/${code}.json`);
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
