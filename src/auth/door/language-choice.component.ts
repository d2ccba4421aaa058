import {
  afterRenderEffect,
  Component,
  type ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

export interface LanguageChoice {
  Language_Name: string;
  Language_Code: string;
}

/** The languages in which a door's visitors can read it. */
@Component({
  selector: 'app-language-choice',
  imports: [TranslatePipe],
  template: `
    <label>
      <span class="sr-only">{{ 'LANGUAGE' | translate }}</span>
      <select #language (change)="choose.emit(language.value)">
        @for (choice of choices(); track choice.Language_Code) {
          <option [value]="choice.Language_Code">{{ choice.Language_Name }}</option>
        }
      </select>
    </label>
  `,
  styles: `
    select {
      height: var(--touch);
      padding-inline: 12px;
      border: 1px solid var(--line);
      border-radius: var(--radius-s);
      background: var(--card);
      color: inherit;
      font: inherit;
    }
    @media (max-width: 760px) {
      :host {
        position: absolute;
        inset-block-start: 20px;
        inset-inline-end: var(--gap);
      }
    }
  `,
})
export class LanguageChoiceComponent {
  readonly choices = input.required<readonly LanguageChoice[]>();
  readonly choose = output<string>();
  private readonly list = viewChild.required<ElementRef<HTMLSelectElement>>('language');
  private readonly translate = inject(TranslateService);
  private readonly change = toSignal(this.translate.onLangChange);

  constructor() {
    // The page changes its language by itself when it hears what the organisation speaks, and keeps it
    // when another one doesn't load.
    afterRenderEffect(() => {
      const current = this.change()?.lang ?? this.translate.getCurrentLang();
      const shown = this.choices().find((one) => one.Language_Code.toLowerCase() === current);
      if (shown) this.list().nativeElement.value = shown.Language_Code;
    });
  }
}
