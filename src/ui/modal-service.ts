import { Injectable, type Type } from '@angular/core';
import { Subject, type Observable } from 'rxjs';
import { placeOf } from './alert-service';

/** Where and on what device something failed, as the dialog shows it. */
export interface ExceptionDetails {
  platform: string;
  module: string;
  url: string;
  functionName: string;
  browser: string;
  browserVersion: string;
  os: string;
  osVersion: string;
  cookies: string | boolean;
  screen: string;
  /** A failed HTTP call also names the address. */
  error: { name: string; message: string; stack?: string; url?: string | null };
}

/** What the dialog shows. A text is a translation key or finished. */
export type ModalMessage = { about?: string } & (
  { type: 'success' | 'danger'; text: string } | { type: 'exception'; text: ExceptionDetails }
);

/** Tells something that the learner has to acknowledge, in the one dialog over the whole app. */
@Injectable({ providedIn: 'root' })
export class ModalService {
  private readonly messages = new Subject<ModalMessage>();
  private readonly closings = new Subject<void>();
  /** Emits once the learner has closed the last message that there was: `firstValueFrom(modal.closed)`. */
  readonly closed = this.closings.asObservable();
  keepAfterNavigationChange = false;

  /** The root component calls this once for its place `modalComponent`. */
  initModal(name: string, componentType: Type<unknown>, host: object): void {
    const place = placeOf(host, name);
    place?.clear();
    place?.createComponent(componentType).changeDetectorRef.detectChanges();
  }

  /** `about`: what changes from moment to moment, such as the network. Its latest message alone counts. */
  success(text: string, keepAfterNavigationChange = false, about?: string): void {
    this.keepAfterNavigationChange = keepAfterNavigationChange;
    this.messages.next({ type: 'success', text, about });
  }

  error(text: string, keepAfterNavigationChange = false, about?: string): void {
    this.keepAfterNavigationChange = keepAfterNavigationChange;
    this.messages.next({ type: 'danger', text, about });
  }

  exception(details: ExceptionDetails, keepAfterNavigationChange = false): void {
    this.keepAfterNavigationChange = keepAfterNavigationChange;
    this.messages.next({ type: 'exception', text: details });
  }

  /** Says it again, for a dialog that came too late to hear it. */
  repeat(message: ModalMessage): void {
    this.messages.next(message);
  }

  getMessage(): Observable<ModalMessage> {
    return this.messages;
  }

  /** The dialog reports here. */
  announceClosed(): void {
    this.closings.next();
  }
}
