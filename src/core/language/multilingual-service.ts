import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { ModalService } from '@/ui/modal-service';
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
  private readonly modal = inject(ModalService);
  private readonly translate = inject(TranslateService);
  private hasTexts = false;

  /**
   * Applies the language of the session. Without one, English shows and nothing is chosen: the
   * organisation's own language still counts when it becomes known. The argument has no effect.
   */
  initLanguage(translate?: TranslateService): Promise<true>;
  async initLanguage(): Promise<true> {
    const stored = this._appSessionObject.text(enAppSession.defaultLanguage);
    this.choose(stored, () => undefined);
    return true;
  }

  /** What somebody has chosen. When its texts don't come, the page stays as it is, and says so. */
  changeLanguage(chosen?: string): TranslateService {
    const before = this._appSessionObject.text(enAppSession.defaultLanguage);
    this.choose(chosen, () => {
      this.choose(before, () => undefined);
      this.modal.error('LANGUAGE_NOT_LOADED');
    });
    return this.translate;
  }

  /** What the organisation speaks, for whoever has chosen nothing. */
  suggestLanguage(code: string): void {
    this.choose(code, () => undefined);
  }

  private choose(chosen: string | undefined, failed: () => void): void {
    const code = languageTag(chosen);
    // The administration is in English only, and leaves no language behind.
    const isAdmin = inAdminArea();
    if (!isAdmin) this._encryptedStorage.set(enAppSession.defaultLanguage, code);
    const lngcode = (!isAdmin && code.toLowerCase()) || 'en';
    localStorage.setItem(StoredKeys.language, lngcode);
    this.use(lngcode, failed);
  }

  private use(lngcode: string, failed: () => void): void {
    const { translate } = this;
    translate.use(lngcode).subscribe({
      next: () => {
        // Of two quick choices the later one counts, whichever texts come first.
        if (translate.getCurrentLang() !== lngcode) return;
        this.hasTexts = true;
        this.events.publish('changeLanguage', { lngcode, translate });
      },
      error: () => {
        if (this.hasTexts) failed();
        // The next visit tries again.
        else if (lngcode !== 'en') this.use('en', failed);
        else showStartFailure('DOMAIN_NOT_LOADED', translate);
      },
    });
  }
}
