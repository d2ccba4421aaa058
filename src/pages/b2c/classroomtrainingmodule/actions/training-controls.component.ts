/*
 * Turns one class and one role into buttons, and a press into the entry in `opened` of
 * `TrainingActions` that a pop-up is drawn from. `controlsOf` decides which buttons there are, and
 * computed signals split them into those in view and those behind "MORE", so a new `training` or
 * `role` redraws both groups. The pressed button is remembered, because the answer to an action
 * can take it off the page, and the keyboard focus then has to be put somewhere near.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { _, TranslatePipe } from '@ngx-translate/core';
import { ModalService } from '@/appservices';
import { PopoverComponent } from '@/ui/popover.component';
import type { Training } from '../training';
import { localDay } from '@/core/language/server-date';
import type { TrainingRole } from '../training-records';
import { controlsOf, firstOf, type Control } from './controls';
import { TrainingActions } from './training-actions';

/** What somebody can do with one class: `<app-training-controls [training]="row" [role]="role()" />`. */
@Component({
  selector: 'app-training-controls',
  imports: [NgTemplateOutlet, PopoverComponent, TranslatePipe],
  template: `
    @for (button of shown(); track button.control) {
      <ng-container *ngTemplateOutlet="one; context: { $implicit: button }" />
    }
    @if (more().length > 0) {
      <app-popover [label]="('MORE' | translate) + ': ' + training().TrainingName">
        <span popoverButton>
          {{ 'MORE' | translate }}<span class="sr-only">: {{ training().TrainingName }}</span>
        </span>
        <div class="more">
          @for (button of more(); track button.control) {
            <ng-container *ngTemplateOutlet="one; context: { $implicit: button }" />
          }
        </div>
      </app-popover>
    }
    <ng-template #one let-button>
      <button
        type="button"
        class="btn"
        [class.main]="isDue(button.control)"
        [class.apart]="button.control === 'CANCEL'"
        [disabled]="button.disabled"
        (click)="open(button.control, $event)"
      >
        {{ textOf(button.control) | translate }}
        @if (button.control === 'REQUEST') {
          <span>+{{ training().standing.requests }}</span>
        }
        <span class="sr-only">: {{ training().TrainingName }}</span>
      </button>
    </ng-template>
    @if (controls().note; as note) {
      <p class="small quiet">* {{ note | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--gap-s);
    }
    :host:empty {
      display: none;
    }
    .more {
      display: grid;
      gap: var(--gap-s);
    }
    .more .apart {
      order: 1;
      margin-block-start: var(--gap);
    }
  `,
})
export class TrainingControlsComponent {
  readonly training = input.required<Training>();
  readonly role = input.required<TrainingRole>();

  private readonly actions = inject(TrainingActions);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Undefined as long as `more` is empty, since the template then draws no popover.
   */
  private readonly menu = viewChild(PopoverComponent);
  /** The button that has opened the last pop-up. */
  private pressed?: HTMLElement;
  protected readonly controls = computed(() => {
    const { page, standing } = this.training();
    const place = { page, hasQrCodes: this.actions.hasQrCodes() };
    return controlsOf(this.role(), standing, localDay(), place);
  });

  /** A trainer has up to six: the one that fits the day, and the others behind it. */
  private readonly first = computed(() =>
    this.controls().buttons.length > 3
      ? firstOf(this.controls(), this.training().sessions, localDay())
      : undefined,
  );
  /**
   * Without a `first` every button stays in view. Three buttons give three here and none in
   * `more`; with five, the one that `firstOf` picks stays here and four go behind it.
   */
  protected readonly shown = computed(() =>
    this.controls().buttons.filter(({ control }) => !this.first() || control === this.first()),
  );
  /**
   * `includes` compares the objects themselves. That works because both lists are filtered from
   * the same array, which `controls` keeps until its inputs change.
   */
  protected readonly more = computed(() =>
    this.controls().buttons.filter((button) => !this.shown().includes(button)),
  );

  /** The answer that is due is the strong button; on the page of one class enrolling is, too. */
  protected isDue(control: Control): boolean {
    // Both ends count: a session from 2027-03-09 to 2027-03-11 makes marking attendance due on all
    // three days.
    const { page, sessions } = this.training();
    if (control === 'ENROLL') return page === 'agenda';
    if (control === 'MARKATTENDANCE')
      return sessions.some((one) => one.day <= localDay() && localDay() <= one.lastDay);
    return control === 'ACCEPT' || control === 'REQUEST';
  }

  constructor() {
    // Whoever has answered goes on at the same class, though the button that they pressed is gone.
    afterRenderEffect(() => {
      // Read only to make the effect depend on it. `keepFocus` reads no signal, so without this
      // line the effect would run once and not again when the buttons change.
      this.controls();
      this.keepFocus();
    });
    // The timeout lets the work that goes with closing finish first, so that `keepFocus` sees
    // where the focus has ended up. `takeUntilDestroyed` without an argument has to be called in
    // an injection context such as this constructor.
    inject(ModalService)
      .closed.pipe(takeUntilDestroyed())
      .subscribe(() => setTimeout(() => this.keepFocus()));
  }

  /**
   * Runs after each change of the buttons and after a pop-up closes, because either can come last.
   * It acts only if a button was pressed, that button has left the page and the focus has fallen
   * back to the body; somebody who has already moved on to another field is left there.
   */
  private keepFocus(): void {
    if (!this.pressed || this.pressed.isConnected || document.activeElement !== document.body)
      return;
    // Forgotten before the focus moves, so one press moves it at most once. The early return above
    // keeps it, so a later call can still act on it.
    this.pressed = undefined;
    // The class's own buttons come first, then those of the surrounding element, for a class that
    // has none left. A place without an enabled button adds nothing to the list, so `[0]` is the
    // nearest hit, or undefined when there is none.
    const places = [this.host, this.host.parentElement];
    places
      .flatMap((place) => place?.querySelector<HTMLElement>('button:enabled') ?? [])[0]
      ?.focus();
  }

  /**
   * A control's name is its translation key, except for "CANCEL", whose wording depends on the
   * role. `_` returns its key unchanged and marks it for the tools that collect keys.
   */
  protected textOf(control: Control): string {
    if (control !== 'CANCEL') return control;
    return this.role() === 'TRAINER' ? _('GIVE_UP_CLASS') : _('CANCEL_CLASS');
  }

  /**
   * `currentTarget` is the button even when the click lands on a span inside it. The pop-up gets
   * the class and the role as they are at this moment, so inputs that change later do not replace
   * what it was opened with.
   */
  protected open(control: Control, { currentTarget }: Event): void {
    this.pressed = currentTarget as HTMLElement;
    this.menu()?.close();
    this.actions.opened.set({ control, training: this.training(), role: this.role() });
  }
}
