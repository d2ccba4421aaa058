import { Injectable, inject } from '@angular/core';
import { type CanMatchFn, Router } from '@angular/router';
import { AppSessionObject, CommonService, MultiTenancy, enAppSession } from '@/appservices';
import type { UserModuleEntry } from '@/core/common/replies';
import { moduleAddress } from '@/core/navigation/start-page';
import { UserModules } from '@/core/session/user-modules';
import { environment } from '@/environments/environment';
import { userMenu, type MenuEntry } from './menu-rules';

/** What the side menu offers a learner. */
@Injectable({ providedIn: 'root' })
export class LearnerMenu {
  private readonly common = inject(CommonService);
  private readonly modules = inject(UserModules);
  private readonly session = inject(AppSessionObject);

  /** As the session keeps it, else as the server gives it. A sandbox build has no menu but `builtIn`. */
  async entries(builtIn: UserModuleEntry[] = []): Promise<MenuEntry[]> {
    if (environment.isSandbox) return this.menuOf(builtIn);
    const stored = await this.modules.stored();
    if (stored.length > 0) return this.menuOf(stored);
    await this.common.isAppInitialized();
    if (!this.session.text(enAppSession.UserCode)) throw new Error('Nobody is signed in');
    return this.menuOf(await this.modules.fetched());
  }

  private menuOf(modules: UserModuleEntry[]): MenuEntry[] {
    return userMenu(modules, {
      hasScanner: this.common.mobileAndTabletCheck() && !this.common.isMSTeams,
      domainUrl: this.session.text(enAppSession.domainUrl),
    });
  }
}

/** Stands before a home page: whoever has a single module starts in that. */
export const unlessSingleModule: CanMatchFn = async (_, segments) => {
  const { currentDomainModel: model } = inject(MultiTenancy);
  const menu = inject(LearnerMenu);
  const router = inject(Router);
  if (!inject(AppSessionObject).isSignedIn()) return true;
  const [only, ...more] = await menu.entries().catch(() => []);
  if (!only || more.length > 0) return true;
  const address = moduleAddress(model || 'b2c', only.path);
  return address.endsWith(`/${segments.join('/')}`) || router.parseUrl(`/${address}`);
};
