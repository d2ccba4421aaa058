import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { EncryptedStorage } from '@/appservices';
import type { ChosenPath } from './joining';
import { pathAddress } from './path-link.directive';

/** Where strangers sign in or open an account, and what that gives them. */
@Component({
  selector: 'app-joining',
  imports: [RouterLink, TranslatePipe],
  template: `
    <p>{{ (path() ? 'JOIN_FOR_PATH_TEXT' : 'JOIN_TEXT') | translate }}</p>
    <a class="btn main" [routerLink]="address()">{{ 'SIGN_IN_OR_JOIN' | translate }}</a>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: var(--gap);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class JoiningComponent {
  private readonly storage = inject(EncryptedStorage);
  /** What opens as soon as they are signed in. */
  readonly path = input<ChosenPath | null>(null);
  protected readonly address = computed(() => {
    const path = this.path();
    return path ? pathAddress(path, (id) => this.storage.encrypt(id)) : '/b2chome';
  });
}
