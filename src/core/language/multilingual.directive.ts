/*
 * Writes the language in use onto its host and the root element as direction and tag, and onto the
 * host as classes too. A change arrives by the app's own event and by ngx-translate's
 * `onLangChange`; both lead to `apply`, which may run twice without harm. Only the app's event
 * also brings the stored choice into the form of the file's name.
 */
import { Directive, DOCUMENT, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { AppSessionObject, enAppSession } from '../session/app-session';
import { EncryptedStorage } from '../session/encrypted-storage';
import { onEvent } from '../events';
import { inAdminArea } from '../navigation/page-address';
import { webTag } from './language-tag';

/** Marks an element and the page with the language in use and its direction of reading. */
@Directive({ selector: '[multilingual]' })
export class MultilingualDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly document = inject(DOCUMENT);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly session = inject(AppSessionObject);
  private readonly translate = inject(TranslateService);

  constructor() {
    onEvent('changeLanguage', ({ lngcode }) => {
      this.apply(lngcode);
      this.keepLanguage(lngcode.toLowerCase());
    });
    this.translate.onLangChange
      .pipe(takeUntilDestroyed())
      .subscribe(({ lang }) => this.apply(lang));
    // A language set before this element existed sends no new event, so it is read once here.
    const current = this.translate.getCurrentLang();
    if (current) this.apply(current);
  }

  private apply(language: string): void {
    const code = (language || 'en').toLowerCase();
    // "nb_NO" becomes the class "nb_no" and the tag "nb-no".
    const tag = webTag(code);
    const [direction, other] = ['ar', 'he'].includes(code) ? ['rtl', 'ltr'] : ['ltr', 'rtl'];
    for (const element of [this.host, this.document.documentElement]) {
      element.dir = direction!;
      element.lang = tag;
    }
    this.host.classList.remove(other!);
    this.host.classList.add(direction!, code);
    setTimeout(() => {
      for (const [id, key] of [
        ['plzWait', 'Please Wait'],
        ['loadAgain', 'LOAD_AGAIN'],
      ] as const) {
        const element = this.document.getElementById(id);
        // `instant` gives back the key when there is no text for it; the element then keeps what
        // it says.
        const text = String(this.translate.instant(key));
        if (element && text !== key) element.textContent = text;
      }
    }, 200);
  }

  /** As the language's file is called. English that stands in for another language is nobody's choice. */
  private keepLanguage(code: string): void {
    // A stored "AR" becomes "ar" when Arabic is there, but a stored "xx" stays when English comes
    // instead.
    const chosen = this.session.text(enAppSession.defaultLanguage);
    if (chosen.toLowerCase() === code && !inAdminArea())
      this._encryptedStorage.set(enAppSession.defaultLanguage, code);
  }
}
