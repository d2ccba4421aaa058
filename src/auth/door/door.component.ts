import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import { webAddress } from '@/core/navigation/web-address';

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
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DoorComponent {
  private readonly common = inject(CommonService);
  /** The organisation's name, where it has no logo. */
  readonly owner = input.required<string>();
  /** The address of the organisation's own picture. */
  readonly background = input('');

  protected readonly logo = computed(() => {
    const { brProjectLogo } = this.common;
    return brProjectLogo && this.common.pathbind(brProjectLogo, 'commonImages');
  });
  protected readonly picture = computed(() => {
    const address = webAddress(this.background());
    return address && `url("${address}")`;
  });
}
