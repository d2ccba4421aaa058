/*
 * Shows a sign-in link to visitors without a session and nothing to others. The address depends on
 * the domain model: `b2c` leads to `/b2chome`, any other to `/login`, both with `q=redirect` in
 * the query.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AppSessionObject, MultiTenancy } from '@/appservices';

/** On pages for everybody, the way in for whoever has an account already. */
@Component({
  selector: 'app-sign-in-link',
  imports: [RouterLink, TranslatePipe],
  template: `
    @if (!isSignedIn) {
      <a class="btn" [routerLink]="page()" [queryParams]="{ q: 'redirect' }">
        {{ 'SIGNIN' | translate }}
      </a>
    }
  `,
  styles: `
    .btn {
      white-space: nowrap;
    }
    /* Beside the owner's name and the menu of a phone. */
    @media (width <= 650px) {
      .btn {
        min-height: 40px;
        padding-inline: 10px;
        font-size: var(--text-s);
        overflow-wrap: normal;
        text-align: center;
        white-space: normal;
      }
    }
  `,
})
export class SignInLinkComponent {
  private readonly tenancy = inject(MultiTenancy);
  /**
   * Read once, while the component is built. A session that opens later doesn't hide the link
   * until the component is built anew.
   */
  protected readonly isSignedIn = inject(AppSessionObject).isSignedIn();
  /** Consumers say first who they are. */
  protected readonly page = computed(() =>
    this.tenancy.currentDomainModel === 'b2c' ? '/b2chome' : '/login',
  );
}
