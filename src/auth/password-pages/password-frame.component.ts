/*
 * Puts the same password steps into one of two surroundings, chosen by `inside`: a plain card, or
 * a full page with the organisation's owner, background, corner text and credit. The steps get
 * their page from the component that uses this frame, so nothing about passwords is decided here.
 */
import { Component, inject, input } from '@angular/core';
import { CommonService, MultiTenancy } from '@/appservices';
import { CreditComponent, DoorComponent, doorLook, onceKnown } from '../door/door.exports';
import { PasswordStepsComponent } from './password-steps.component';

/** The steps as a card inside the page frame, or behind the organisation's door. */
@Component({
  selector: 'app-password-frame',
  imports: [CreditComponent, DoorComponent, PasswordStepsComponent],
  template: `
    @if (inside()) {
      <section class="card"><app-password-steps /></section>
    } @else {
      <main appDoor [owner]="door.owner()" [background]="door.background()">
        @if (corner()) {
          <header class="small quiet">{{ corner() }}</header>
        }
        <app-password-steps />
        <footer class="small quiet"><app-credit /></footer>
      </main>
    }
  `,
  styles: `
    .card {
      max-width: 480px;
      padding: var(--gap-l);
    }
    header {
      justify-self: end;
    }
    footer {
      grid-row: 3;
    }
  `,
})
export class PasswordFrameComponent {
  /** The page frame stands around it already. */
  readonly inside = input(false);
  protected readonly door = doorLook();
  /**
   * Starts as an empty text, which leaves the header out.
   */
  protected readonly corner = onceKnown((on) => on.value('txtTopRightText'), '');

  constructor() {
    // Fetched before the promise, because `inject` works while the constructor runs but not in a
    // later callback.
    const tenancy = inject(MultiTenancy);
    void inject(CommonService)
      .isAppInitialized()
      .then(() => tenancy.setProjetIconTitle());
  }
}
