import { Component, inject } from '@angular/core';
import { BaseComponent } from '@/core/base';
import { decrypt } from '@/wire/stored-value';
import { AuthService } from '../../auth-service';
import { SignOn } from '../../sign-on/sign-on';
import { SignOnComponent } from '../../sign-on/sign-on.component';
import type { AddressSignIn } from './sso.module';

/** Signs in whom the address of a page names, and opens the page. */
@Component({
  selector: 'app-address-sign-in',
  imports: [SignOnComponent],
  providers: [SignOn],
  template: `<app-sign-on />`,
})
export class AddressSignInComponent extends BaseComponent {
  private readonly _authService = inject(AuthService);
  private readonly signOn = inject(SignOn);

  constructor() {
    super();
    const { router } = this._base._navigation;
    const { crunch, page } = router.currentNavigation()!.extras.info as AddressSignIn;
    const source = { module: 'Assessment', file: 'launchAssessment', otherwise: 'SSOLOGINFAIL' };
    this.signOn.begin(source, async () => {
      const [userCode = '', password = '', domainId = ''] = decrypt(crunch).split(':');
      if (!(await this.signOn.isSessionOf(userCode, domainId))) {
        await this._base._commonService.isAppInitialized();
        const call = () => this._authService.login(userCode, password, domainId);
        if (!(await this.signOn.open(await this.signOn.ask(call), { password }))) return;
      }
      await router.navigateByUrl(page, { replaceUrl: true });
      // The address tells no password any more.
      this._base._loggingService.initOneSignal();
      this._base._loggingService.initializeGoogleAnalytics();
    });
  }
}
