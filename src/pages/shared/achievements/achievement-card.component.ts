/*
 * Draws one finished item from the certificate it is given and reports a press on its button
 * through `opened`; showing the certificate is left to whoever listens. The kind and the score are
 * derived from the input and follow it when it changes. A score that is 0 or not a number becomes
 * 0, and the template then leaves it out, as it does an empty date. While the certificate service
 * is busy, a press emits nothing.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { ServerDatePipe } from '@/core/language/server-date';
import { type Certificate, Certificates } from '@/core/learning/certificates';
import { IconComponent } from '@/ui/icon.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { readScore } from '@/wire/answers';

/**
 * The keys are the module types of a certificate. `_` returns its text unchanged and only marks it
 * for the extraction of translation keys, so the template still has to translate the value.
 */
const kinds = {
  LMS: _('COURSE'),
  AMS: _('ASSESSMENT'),
  LearningPath: _('LEARNING_PATH'),
  TMS: _('CLASS'),
};

/**
 * Something that the learner has finished, with its certificate one press away. What stands inside
 * comes beside that button.
 */
@Component({
  selector: 'app-achievement-card',
  imports: [IconComponent, ModuleIconComponent, ServerDatePipe, TranslatePipe],
  template: `
    <app-module-icon [name]="certificate().ModuleType" />
    <div class="about">
      <b
        ><bdi>{{ certificate().ModuleName }}</bdi></b
      >
      <span class="quiet small">
        <span>{{ kind() | translate }}</span>
        @if (certificate().ModuleDate; as day) {
          <span>{{ day | serverDate: 'day' }}</span>
        }
        @if (score(); as value) {
          <span>{{ 'SCORE' | translate }} {{ value }}</span>
        }
      </span>
    </div>
    <div class="ways">
      <button
        type="button"
        class="btn"
        [attr.aria-label]="('CERTIFICATE' | translate) + ': ' + certificate().ModuleName"
        [attr.aria-disabled]="certificates.isBusy() || null"
        (click)="certificates.isBusy() || opened.emit(certificate())"
      >
        <app-icon name="certificate" />
        <span class="word">{{ 'CERTIFICATE' | translate }}</span>
      </button>
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 4px 12px;
      padding: 12px var(--gap);
    }
    app-module-icon {
      display: grid;
      place-items: center;
      width: 40px;
      height: 40px;
      border-radius: 99px;
      background: var(--brand-soft);
      color: var(--brand-strong);
    }
    /* With less room than this, the buttons go below. */
    .about {
      display: grid;
      flex: 1 1 6em;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    .small {
      display: flex;
      flex-wrap: wrap;
      column-gap: 4px;
    }
    .small span:not(:last-child)::after {
      content: ' ·';
    }
    .ways {
      display: flex;
      align-items: center;
      gap: 4px;
      margin-inline-start: auto;
    }
    /* A phone has no room for the word; the name still says it. */
    @media (max-width: 599px) {
      .btn {
        width: var(--touch);
        padding: 0;
      }
      .word {
        display: none;
      }
    }
  `,
  host: { class: 'card' },
})
export class AchievementCardComponent {
  /**
   * The template reads `isBusy` twice. `aria-disabled` leaves the button focusable but does not
   * stop clicks, so the click handler has to test it as well; null removes the attribute when the
   * service is free.
   */
  protected readonly certificates = inject(Certificates);

  /**
   * A required input cannot be read while the class is being constructed. The values below are
   * computed and run only when first read, by which time it is set.
   */
  readonly certificate = input.required<Certificate>();
  /** The learner wants to see the certificate. */
  readonly opened = output<Certificate>();

  /**
   * Gives a translation key, not a text to show: 'TMS' becomes 'CLASS'.
   */
  protected readonly kind = computed(() => kinds[this.certificate().ModuleType]);
  /** Nothing for what has no marks. */
  protected readonly score = computed(() => Number(readScore(this.certificate().ModuleScore)) || 0);
}
