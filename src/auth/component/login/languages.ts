import { inject, Injectable } from '@angular/core';
import { enAppSession, MultiLingualService } from '@/appservices';
import { onEvent } from '@/core/events';
import type { LanguageChoice } from '../../door/language-choice.component';
import { LoginTopic } from './login-topic';

/** The organisation's languages. Their list may come after everything else that the screen shows. */
@Injectable()
export class Languages extends LoginTopic {
  private readonly _multiLingual = inject(MultiLingualService);

  constructor() {
    super();
    onEvent('languagesLoaded', () => this.read());
  }

  read(): void {
    const stored = this.session(enAppSession.languageMaster) || '[]';
    this.state.Language = JSON.parse(stored) as LanguageChoice[];
  }

  /** The whole page changes at once. */
  change(code: string): void {
    const { state } = this;
    if (state.isForPupils) {
      this.store(enAppSession.pendrelLanguage, code);
      // Whoever is asked for a language is new here.
      if (state.view === 'language') state.view = state.signUp === 'no' ? 'password' : 'sign-up';
    }
    if (code === '0') state.view = 'language';
    else this._multiLingual.changeLanguage(code);
  }
}
