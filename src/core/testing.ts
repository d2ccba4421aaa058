/*
 * Gives a test a signed-in learner and a server made of prepared answers. signIn empties the
 * browser's storage, puts its own object in the place of ApiService, and then writes the switches
 * and session values through the real EncryptedStorage. Services under test find their session
 * there, and their requests end up in `calls`, which the test gets back with the storage.
 */
import { HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, type Routes } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { Observable } from 'rxjs';
import { LoggingService } from '@/logging/logging-service';
import { guid } from '@/wire/random';
import { ApiService } from './server/api-service';
import { withQuery } from './server/query';
import { enAppSession } from './session/app-session';
import { EncryptedStorage } from './session/encrypted-storage';

export interface Call {
  path: string;
  body?: unknown;
}

/**
 * A learner's session for module tests. `answers` gives each call's answer by a part of its path;
 * an Error makes it fail, a function is asked each time, and a call without an answer gets null.
 */
export function signIn({
  switches = [] as [key: string, value: string][],
  session = {} as Partial<Record<keyof typeof enAppSession, string>>,
  answers = {} as Record<string, unknown>,
  routes = [] as Routes,
  providers = [] as Provider[],
} = {}) {
  localStorage.clear();
  sessionStorage.clear();
  const calls: Call[] = [];
  const ignore = () => undefined;
  // The query becomes part of the path, so `answers` and `asked` can match on a parameter, too.
  const get = (path: string, query = {}) => answer(withQuery(path, query));
  const answer = (path: string, body?: unknown) =>
    new Observable((reply) => {
      // Runs on subscription: a request that nobody subscribes to is not recorded, and one
      // subscribed to twice counts twice.
      calls.push({ path, body });
      // The first matching part wins, in the order of `answers`. With "User" before "UserModule",
      // a call to "UserModule" gets the answer of "User", so the longer part belongs first.
      const given = Object.entries(answers).find(([part]) => path.includes(part))?.[1] ?? null;
      const found: unknown = typeof given === 'function' ? given() : given;
      // An answer is emitted without completing the stream, so code that waits for completion
      // would wait forever.
      if (found instanceof Error || found instanceof HttpErrorResponse) reply.error(found);
      else reply.next(found);
    });
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideTranslateService(),
      provideRouter(routes),
      {
        provide: ApiService,
        useValue: {
          get,
          getImpersonal: get,
          getExternal: get,
          post: answer,
          postExternal: answer,
          postAsNobody: answer,
          guid,
          signer: ignore,
          getAs: (_: unknown, path: string) => answer(path),
          postAs: (_: unknown, path: string, body?: unknown) => answer(path, body),
          SwitchEnvoirement: async () => true,
        },
      },
      {
        provide: LoggingService,
        useValue: new Proxy({}, { get: () => ignore }),
      },
      ...providers,
    ],
  });
  const storage = TestBed.inject(EncryptedStorage);
  const stored = [['rbtCompleteVersionOfLMS', 'Yes'], ...switches].map(
    ([SwitchKey, SwitchValue]) => ({ SwitchKey, SwitchName: '', SwitchValue }),
  );
  storage.set(enAppSession.DomainObject, JSON.stringify([stored]));
  const values = {
    domainID: '1',
    hasLoggedIn: 'true',
    id: '7',
    UserAccountID: '7',
    UserCode: 'jdoe',
    ...session,
  };
  for (const [key, value] of Object.entries(values)) {
    storage.set(enAppSession[key as keyof typeof enAppSession], value);
  }
  return {
    calls,
    storage,
    asked: (part: string) => calls.filter(({ path }) => path.includes(part)),
  };
}
