import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import { webAddress } from '@/core/navigation/web-address';
import { environment } from '@/environments/environment';
import { onceKnown } from './once-known';

/**
 * What people see before they are inside: whose door it is on one side, and what they do there on
 * the other. A `header` and a `footer` in it stand above and below that.
 */
@Component({
  selector: 'main[appDoor]',
  imports: [TranslatePipe],
  templateUrl: './door.component.html',
  styleUrl: './door.component.css',
  host: { class: 'door' },
})
export class DoorComponent {
  private readonly common = inject(CommonService);
  /** The organisation's name, where it has no logo. */
  readonly owner = input.required<string>();
  /** The address of the organisation's own picture. */
  readonly background = input('');

  protected readonly logo = computed(() => {
    const { brProjectLogo, brProjectLogoForTp, brTopLeftLogo } = this.common;
    // Some partners want no logo beside their own.
    const logo = brProjectLogoForTp && !brProjectLogo ? '' : brTopLeftLogo || brProjectLogo;
    const address = logo && this.common.pathbind(logo, 'commonImages');
    return address === this.missing() ? '' : address;
  });
  /** A logo whose file can't be had: the name stands in for it. */
  protected readonly missing = signal('');
  /** Organisations can do without their name here; none shows before that is known. */
  private readonly topBar = onceKnown((on) => on.value('rbtLoginTopBar'), 'NO');
  protected readonly isNamed = computed(
    () => this.servesMany() || ['', 'YES'].includes(this.topBar().toUpperCase()),
  );
  protected readonly picture = computed(() => {
    const address = webAddress(this.background());
    return address && `url("${address}")`;
  });

  /** An app for many organisations always tells which one it has opened. */
  private servesMany(): boolean {
    const { isClientBinding, isDynamicBinding } = environment;
    const isApp = this.common.isMobile() || this.common.isElectron();
    return !!this.common.isMSTeams || (isApp && (isClientBinding || isDynamicBinding));
  }
}
