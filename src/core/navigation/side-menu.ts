import { Injectable, computed, inject, signal } from '@angular/core';
import { CommonService } from '../common/common-service';
import { MultiTenancy } from '../domain/multi-tenancy';
import { inAdminArea } from './page-address';
import { Switches } from '../domain/switches';

/** The frame's side menu: the header opens it, the menu and the phone's back button close it. */
@Injectable({ providedIn: 'root' })
export class SideMenu {
  private readonly common = inject(CommonService);
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);
  private readonly isRemoved = signal(false);
  private hasStarted = false;

  /** Lies over the page; narrow screens have it only so. */
  readonly open = signal(false);
  /** An organisation with a single module has no menu, nor has a single page inside Teams. */
  readonly isOffered = computed(
    () =>
      !this.isRemoved() &&
      this.common.MSTeamspage === '/index' &&
      (this.tenancy.isCompleteVersion === 'yes' || inAdminArea()),
  );

  private readonly menus = signal(0);
  /** Pages have one, or have none, in the consumers' portal. */
  readonly isShown = computed(() => this.menus() > 0);

  /** Said by each menu when it comes; the answer is for when it goes. */
  show(): () => void {
    this.menus.update((menus) => menus + 1);
    return () => this.menus.update((menus) => menus - 1);
  }

  /** Some organisations do without it, or start with its signs alone, which the learner may change. */
  start(): void {
    const toggle = this.switches.value('rbtLeftMenuToggle');
    this.isRemoved.set(toggle === 'Hide');
    this.begin(toggle === 'Closed');
  }

  /** Only once: from then on it is as the learner has left it. */
  begin(isClosed: boolean): void {
    if (isClosed && !this.hasStarted && !this.common.isMobile()) this.common.isMenuHide = true;
    this.hasStarted = true;
  }
}
