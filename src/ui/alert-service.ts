import { Injectable, ViewContainerRef, inject, type Type } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { Subject, filter, type Observable } from 'rxjs';

export interface UiMessage {
  type: 'success' | 'danger' | 'warning';
  /** A translation key or a finished text; markup in it is cleaned and takes effect. */
  text: string;
}

/**
 * Tells the outcome of an action in the alert lines on the screen. A screen's place for one is
 * `<ng-container #alertSignin />` with `readonly alertSignin = viewChild('alertSignin', { read: ViewContainerRef })`;
 * a screen that always has the line puts `<app-alert />` in its template instead.
 */
@Injectable({ providedIn: 'root' })
export class AlertService {
  private readonly messages = new Subject<UiMessage | null>();
  private keepAfterNavigationChange = false;

  constructor() {
    inject(Router)
      .events.pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(() => {
        if (this.keepAfterNavigationChange) this.keepAfterNavigationChange = false;
        else this.messages.next(null);
      });
  }

  /** Puts a fresh alert line into the host's place of that name; it hears what is sent from now on. */
  initAlert(name: string, componentType: Type<unknown>, host: object): void {
    const place = placeOf(host, name);
    place?.clear();
    place?.createComponent(componentType).changeDetectorRef.detectChanges();
  }

  clear(name: string, _componentType: Type<unknown>, host: object): void {
    placeOf(host, name)?.clear();
  }

  success(text: string, keepAfterNavigationChange = false): void {
    this.send('success', text, keepAfterNavigationChange);
  }

  error(text: string, keepAfterNavigationChange = false): void {
    this.send('danger', text, keepAfterNavigationChange);
  }

  warning(text: string, keepAfterNavigationChange = false): void {
    this.send('warning', text, keepAfterNavigationChange);
  }

  /** For a screen that goes on to another step without a navigation. */
  hide(): void {
    this.messages.next(null);
  }

  getMessage(): Observable<UiMessage | null> {
    return this.messages;
  }

  private send(type: UiMessage['type'], text: string, keep: boolean): void {
    this.keepAfterNavigationChange = keep;
    this.messages.next({ type, text });
  }
}

/** The view container that the host declares under that name, as a field or as a signal. */
export function placeOf(host: object, name: string): ViewContainerRef | undefined {
  const field: unknown = Reflect.get(host, name);
  const place: unknown = typeof field === 'function' ? field.call(host) : field;
  return place instanceof ViewContainerRef ? place : undefined;
}
