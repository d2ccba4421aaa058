/*
 * Offers a list of tickable options in a popover and hands the picks to the parent through a
 * two-way binding. Typed text goes into one signal, from which the offered options are computed;
 * the picks live in another, so narrowing the list never unticks anything. Closing the popover
 * empties the search but keeps the picks.
 */
import { Component, computed, input, model, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PopoverComponent } from './popover.component';

/** A list to choose several from, which narrows as the learner types. */
@Component({
  selector: 'app-multi-select',
  imports: [PopoverComponent, TranslatePipe],
  template: `
    <app-popover [label]="label()" (closed)="typed.set('')">
      <span popoverButton class="row">
        {{ label() }}
        @if (chosen().length > 0) {
          <span class="tag">{{ chosen().length }}</span>
        }
      </span>
      <div class="stack">
        <div class="field">
          <input
            type="search"
            [attr.aria-label]="'SEARCH' | translate"
            [placeholder]="'SEARCH' | translate"
            [value]="typed()"
            (input)="typed.set($any($event.target).value)"
          />
        </div>
        <div role="group" [attr.aria-label]="label()">
          @for (option of offered(); track option) {
            <label>
              <input type="checkbox" [checked]="isChosen(option)" (change)="toggle(option)" />
              {{ textOf()(option) }}
            </label>
          } @empty {
            <p class="quiet">{{ 'NOTHINGFOUND' | translate }}</p>
          }
        </div>
        @if (chosen().length > 0) {
          <button type="button" class="btn plain" (click)="reset()">
            {{ 'CLEARSELECTION' | translate }}
          </button>
        }
      </div>
    </app-popover>
  `,
  styles: `
    label {
      display: flex;
      align-items: center;
      gap: 10px;
      min-height: var(--touch);
      cursor: pointer;
    }

    input[type='checkbox'] {
      width: 20px;
      height: 20px;
      flex: none;
      accent-color: var(--brand);
    }
  `,
})
export class MultiSelectComponent<T> {
  readonly label = input.required<string>();
  readonly options = input.required<readonly T[]>();
  /**
   * The result is both the text shown and the text searched. The default suits strings and
   * numbers; plain objects need a function of their own.
   */
  readonly textOf = input<(option: T) => string>(String);
  /**
   * Holds the options themselves in the order of ticking, not in the order of `options`.
   */
  readonly chosen = model<T[]>([]);

  protected readonly typed = signal('');
  protected readonly offered = computed(() => {
    // Blank input becomes '', which every text includes, so the whole list is offered.
    const wanted = this.typed().trim().toLowerCase();
    return this.options().filter((option) => this.textOf()(option).toLowerCase().includes(wanted));
  });

  reset(): void {
    this.chosen.set([]);
  }

  protected isChosen(option: T): boolean {
    // Compares objects by identity: an equal copy from a renewed list counts as not chosen.
    return this.chosen().includes(option);
  }

  protected toggle(option: T): void {
    // Builds a new array each time, because a signal set to the same array tells nobody. With [a]
    // chosen, toggling b gives [a, b], and toggling a then gives [b].
    this.chosen.update((chosen) =>
      chosen.includes(option) ? chosen.filter((one) => one !== option) : [...chosen, option],
    );
  }
}
