import { inject, Injectable } from '@angular/core';
import { Router, type ActivatedRouteSnapshot, type RouterStateSnapshot } from '@angular/router';
import { AppSessionObject, EncryptedStorage, ModalService, MultiTenancy } from '@/appservices';
import { injectBusinessModel } from '@/core/domain/business-model';
import { forgetLeftPage, sharedReason } from '@/core/session/session-end';
import * as StoredKeys from '@/core/session/stored-keys';

/** Lets learners pass who are signed in. All others see where their organisation's visitors start. */
@Injectable({ providedIn: 'root' })
export class AuthGuard {
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly modal = inject(ModalService);
  private readonly session = inject(AppSessionObject);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly businessModel = injectBusinessModel();
  private readonly router = inject(Router);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): boolean {
    // The learner goes on, or is asked for a sign-in that leads back here.
    forgetLeftPage();
    if (this.session.isSignedIn()) return true;
    void this.showStart(url);
    return false;
  }

  canActivateChild(route: ActivatedRouteSnapshot, state: RouterStateSnapshot): boolean {
    return this.canActivate(route, state);
  }

  private async showStart(url: string): Promise<void> {
    const reason = sharedReason();
    if (reason) this.modal.success(reason, true, 'sign-out');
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
      sessionStorage.setItem(StoredKeys.askedPage, encodeURIComponent(url));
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
