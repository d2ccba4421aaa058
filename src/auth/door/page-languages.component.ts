/*
 * Offers the languages kept in the session once the organisation's switch is known, unless that
 * switch says "no". The list is read while the component is built and again at each
 * `languagesLoaded`, and `choices` joins it with the switch. The template shows the control from
 * two entries on and hands the pick to the language service.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { AppSessionObject, enAppSession, MultiLingualService } from '@/appservices';
import { onEvent } from '@/core/events';
import { readWord } from '@/wire/answers';
import { type LanguageChoice, LanguageChoiceComponent } from './language-choice.component';
import { onceKnown } from './once-known';

/** On a page for everybody, the organisation's languages, where it lets people choose. */
@Component({
  selector: 'app-page-languages',
  imports: [LanguageChoiceComponent],
  template: `
    @if (choices().length > 1) {
      <app-language-choice [choices]="choices()" (choose)="languages.changeLanguage($event)" />
    }
  `,
  styles: `
    /* It stands in a corner at a door alone. */
    :host(:not(.corner)) app-language-choice {
      position: static;
    }
  `,
})
export class PageLanguagesComponent {
  protected readonly languages = inject(MultiLingualService);
  private readonly session = inject(AppSessionObject);
  private readonly isOffered = onceKnown(
    (on) => readWord(on.value('rbtShowLanguageDropdown')) !== 'no',
    false,
  );
  /**
   * `read` uses `session`, so that field must stay above this one.
   */
  private readonly known = signal(this.read());
  /** One is no choice. */
  readonly choices = computed(() => (this.isOffered() ? this.known() : []));

  constructor() {
    onEvent('languagesLoaded', () => this.known.set(this.read()));
  }

  private read(): LanguageChoice[] {
    // `||` covers an empty text as well as none, and `JSON.parse` would throw on an empty one.
    const stored = this.session.text(enAppSession.languageMaster) || '[]';
    return JSON.parse(stored) as LanguageChoice[];
  }
}
