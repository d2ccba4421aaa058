/*
 * Answers the router from the session alone, without waiting, and leads a refused visitor away by
 * a separate navigation. That navigation first awaits the business model, which decides the start
 * page and what is handed on as returnUrl.
 */
import { inject, Injectable } from '@angular/core';
import { Router, type ActivatedRouteSnapshot, type RouterStateSnapshot } from '@angular/router';
import { AppSessionObject, MultiTenancy } from '@/appservices';
import { injectBusinessModel } from '@/core/domain/business-model';

/** Lets learners pass who are signed in. All others see where their organisation's visitors start. */
@Injectable({ providedIn: 'root' })
export class AuthGuard {
  private readonly session = inject(AppSessionObject);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly businessModel = injectBusinessModel();
  private readonly router = inject(Router);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): boolean {
    if (this.session.isSignedIn()) return true;
    void this.showStart(url);
    return false;
  }

  canActivateChild(route: ActivatedRouteSnapshot, state: RouterStateSnapshot): boolean {
    return this.canActivate(route, state);
  }

  private async showStart(url: string): Promise<void> {
    const model = await this.businessModel();
    if (model === 'b2c') {
      // Only the index page is translated to its b2c twin; every other address is kept as asked.
      const address = url === '/b2b/index' ? '/b2c/index' : url;
      // The router encodes query values itself, so this adds a second layer: "/" ends up as %252F.
      // Whoever reads returnUrl has one more layer to undo here than after the login page.
      await this.go(['b2chome'], { returnUrl: encodeURIComponent(address) });
    } else if (model === 'coaching') {
      await this.go(['coaching', 'splash'], { returnUrl: '/coaching/index' });
    } else {
      const isOpen = this._multiTenancy.loginJourny === 'without login';
      await (isOpen
        ? this.go(['approot', 'listcatalogue'], { returnUrl: url })
        : this.go(['login'], { returnUrl: url, q: 'redirect' }));
    }
  }

  private go(route: string[], queryParams?: Record<string, string>): Promise<boolean> {
    return this.router.navigate(route, { queryParams });
  }
}
