import { HttpClient } from '@angular/common/http';
import { type EnvironmentProviders, inject, Injectable, type Provider } from '@angular/core';
import {
  provideTranslateLoader,
  provideTranslateService,
  type TranslateLoader,
  type TranslationObject,
} from '@ngx-translate/core';
import { catchError, forkJoin, map, type Observable, of, shareReplay } from 'rxjs';
import { languageTag } from './language-tag';

/** Lays the texts of a language over the English ones, so that what it lacks shows in English. */
@Injectable()
export class LanguageFiles implements TranslateLoader {
  private readonly http = inject(HttpClient);
  private readonly english = this.file('en').pipe(shareReplay(1));

  getTranslation(code: string): Observable<TranslationObject> {
    if (code === 'en') return this.english;
    const own = this.file(code).pipe(catchError(() => of({})));
    return forkJoin([this.english, own]).pipe(
      map(([english, texts]) => ({ ...english, ...texts })),
    );
  }

  private file(code: string): Observable<TranslationObject> {
    return this.http.get<TranslationObject>(`./assets/i18n/${code}.json`);
  }
}

/** The app's translations. They begin in the language that the last visit ended in. */
export function provideLanguage(): (Provider | EnvironmentProviders)[] {
  return [
    provideTranslateService({
      lang: languageTag(localStorage.getItem('lngCode')) || 'en',
      loader: provideTranslateLoader(LanguageFiles),
    }),
  ];
}
