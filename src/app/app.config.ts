import { HttpClient, provideHttpClient } from '@angular/common/http';
import { type ApplicationConfig, ErrorHandler, inject, Injectable } from '@angular/core';
import { provideRouter, withRouterConfig } from '@angular/router';
import {
  provideTranslateLoader,
  provideTranslateService,
  type TranslateLoader,
  type TranslationObject,
} from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { GlobalErrorHandler } from '@/appservices';
import { routes } from './app.routes';

@Injectable()
class LanguageFiles implements TranslateLoader {
  private readonly http = inject(HttpClient);

  getTranslation(language: string): Observable<TranslationObject> {
    return this.http.get<TranslationObject>(`./assets/i18n/${language}.json`);
  }
}

export const appConfig: ApplicationConfig = {
  providers: [
    { provide: ErrorHandler, useExisting: GlobalErrorHandler },
    provideHttpClient(),
    provideRouter(routes, withRouterConfig({ paramsInheritanceStrategy: 'always' })),
    provideTranslateService({ lang: 'en', loader: provideTranslateLoader(LanguageFiles) }),
  ],
};
