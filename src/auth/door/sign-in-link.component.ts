import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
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
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignInLinkComponent {
  private readonly tenancy = inject(MultiTenancy);
  protected readonly isSignedIn = inject(AppSessionObject).isSignedIn();
  /** Consumers say first who they are. */
  protected readonly page = computed(() =>
    this.tenancy.currentDomainModel === 'b2c' ? '/b2chome' : '/login',
  );
}
