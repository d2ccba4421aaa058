import { DestroyRef, inject, Injectable } from '@angular/core';

/** What the app announces to whoever listens, and what it hands over. */
export interface AppTopics {
  switchProtocol: 'http:' | 'https:';
  switchDomainModel: string;
  domainLoaded: string;
  /** The organisation's list of languages has come. */
  languagesLoaded: undefined;
  changeLanguage: { lngcode: string; translate: unknown };
  signIn: undefined;
  signOut: undefined;
  logoutDevice: { domainID: string; userAccountID: string };
  /**
   * Empties a phone, whichever page is open (`DataClearing`). `keepUnsent`: an updated app asks, and
   * course results that have not reached the server stay.
   */
  clearUserData: { domainID?: string; userAccountID?: string; keepUnsent?: boolean } | undefined;
  /** Takes one learner's downloads from the phone. Other parts of the system may ask for it. */
  eraseUserofflineData: { domainID: string; userAccountID: string };
  checkForThirdParty: string;
  mobileappstatuscheck: undefined;
  'network:online': undefined;
  'network:offline': undefined;
  'serach:backbutton': undefined;
  /** Somebody leaves a visitor's page by its header. */
  visitorHeader: 'b2chome' | 'b2caboutus';
  IsPlateformFeedbackVisible: {
    showfeedback: boolean;
    platformfbFormData: unknown[];
    prelogin: boolean;
  };
}

type Handler<T extends keyof AppTopics> = (payload: AppTopics[T]) => void;

/** The app-wide bus. Handlers run at once, in the order in which they subscribed. */
@Injectable({ providedIn: 'root' })
export class Events {
  private readonly handlers = new Map<keyof AppTopics, Handler<never>[]>();

  subscribe<T extends keyof AppTopics>(topic: T, handler: Handler<T>): void {
    this.handlers.set(topic, [...(this.handlers.get(topic) ?? []), handler]);
  }

  unsubscribe<T extends keyof AppTopics>(topic: T, handler: Handler<T>): void {
    const left = [...(this.handlers.get(topic) ?? [])];
    const at = left.indexOf(handler);
    if (at >= 0) left.splice(at, 1);
    this.handlers.set(topic, left);
  }

  publish<T extends keyof AppTopics>(
    topic: T,
    ...payload: undefined extends AppTopics[T] ? [AppTopics[T]?] : [AppTopics[T]]
  ): void {
    for (const handler of this.handlers.get(topic) ?? []) {
      try {
        (handler as Handler<T>)(payload[0] as AppTopics[T]);
      } catch (error) {
        console.error(error);
      }
    }
  }
}

/** Hears a topic as long as the caller lives. Call it in a constructor. */
export function onEvent<T extends keyof AppTopics>(topic: T, handler: Handler<T>): void {
  const events = inject(Events);
  events.subscribe(topic, handler);
  inject(DestroyRef).onDestroy(() => events.unsubscribe(topic, handler));
}
