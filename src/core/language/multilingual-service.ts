import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import * as StoredKeys from '../session/stored-keys';
import { AppSessionObject, enAppSession } from '../session/app-session';
import { EncryptedStorage } from '../session/encrypted-storage';
import { Events } from '../events';
import { showStartFailure } from '../domain/start-failure';
import { languageTag } from './language-tag';
import { inAdminArea } from '../navigation/page-address';

/** Chooses the language of the app's texts. */
@Injectable({ providedIn: 'root' })
export class MultiLingualService {
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly events = inject(Events);
  private translate = inject(TranslateService);
  private hasTexts = false;

  /**
   * Applies the language of the session. Without one, English shows and nothing is chosen: the
   * organisation's own language still counts when it becomes known.
   */
  async initLanguage(translate: TranslateService): Promise<true> {
    this.translate = translate;
    const stored = await this._appSessionObject.getLanguage();
    this.changeLanguage(stored ? String(stored) : undefined);
    return true;
  }

  changeLanguage(chosen?: string): TranslateService {
    const { translate } = this;
    const code = languageTag(chosen);
    // The administration is in English only, and leaves no language behind.
    const isAdmin = inAdminArea();
    if (!isAdmin) this._encryptedStorage.set(enAppSession.defaultLanguage, code);
    const lngcode = (!isAdmin && code.toLowerCase()) || 'en';
    translate.use(lngcode).subscribe({
      next: () => {
        // Of two quick choices the later one counts, whichever texts come first.
        if (translate.getCurrentLang() !== lngcode) return;
        this.hasTexts = true;
        this.events.publish('changeLanguage', { lngcode, translate });
      },
      // Without the texts the page stays in the language that it has, if it has one.
      error: () => this.hasTexts || showStartFailure('DOMAIN_NOT_LOADED', translate),
    });
    localStorage.setItem(StoredKeys.language, lngcode);
    return translate;
  }
}
