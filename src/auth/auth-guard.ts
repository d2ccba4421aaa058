import { inject, Injectable } from '@angular/core';
import {
  Router,
  type ActivatedRouteSnapshot,
  type RouterStateSnapshot,
  type UrlTree,
} from '@angular/router';
import { AppSessionObject, CommonService, EncryptedStorage, MultiTenancy } from '@/appservices';
import { injectBusinessModel } from '@/core/domain/business-model';
import * as StoredKeys from '@/core/session/stored-keys';

/** In the area to which an address belongs. */
const dataPage = (url: string): string => `/${url.split('/')[1]}/masterdata`;

/**
 * Lets learners pass who are signed in and have given what their organisation wants to know of everybody.
 * All others see where its visitors start.
 */
@Injectable({ providedIn: 'root' })
export class AuthGuard {
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly session = inject(AppSessionObject);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly businessModel = injectBusinessModel();
  private readonly router = inject(Router);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): boolean | UrlTree {
    if (!this.session.isSignedIn()) {
      void this.showStart(url);
      return false;
    }
    return !this.owesData(url) || this.router.parseUrl(dataPage(url));
  }

  /** Without a network nothing could be handed in. */
  private owesData(url: string): boolean {
    const isMissing = localStorage.getItem(StoredKeys.lacksMasterData) !== null;
    return isMissing && url !== dataPage(url) && this._commonService.isOnLine();
  }

  canActivateChild(route: ActivatedRouteSnapshot, state: RouterStateSnapshot): boolean | UrlTree {
    return this.canActivate(route, state);
  }

  private async showStart(url: string): Promise<void> {
    const asked = decodeURIComponent(url);
    const model = await this.businessModel();
    if (model === 'b2c') {
      const address = asked === '/b2b/index' ? '/b2c/index' : asked;
      localStorage.setItem(StoredKeys.askedConsumerPage, this._encryptedStorage.encrypt(address));
      await this.go(['b2chome'], { returnUrl: encodeURIComponent(address) });
    } else if (model === 'coaching') {
      await this.go(['coaching', 'splash'], { returnUrl: '/coaching/index' });
    } else {
      // Whoever signs in returns there.
      localStorage.setItem(StoredKeys.askedPage, encodeURIComponent(url));
      const isOpen = this._multiTenancy.loginJourny === 'without login';
      await (isOpen
        ? this.go(['listcatalogue'])
        : this.go(['login'], { returnUrl: asked, q: 'redirect' }));
    }
  }

  private go(route: string[], queryParams?: Record<string, string>): Promise<boolean> {
    return this.router.navigate(route, { queryParams });
  }
}
