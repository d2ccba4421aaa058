import { inject, Injectable } from '@angular/core';
import { enAppSession, MultiTenancy } from '@/appservices';
import { landingPageOf } from '@/core/navigation/start-page';
import { LoginTopic } from './login-topic';

/** The pages for everybody that organisations with the experience interface may have. */
@Injectable()
export class OpenPages extends LoginTopic {
  private readonly _multiTenancy = inject(MultiTenancy);

  hasOpenPages(): boolean {
    // The open catalogue has nothing to show to those who don't sign in.
    return this._multiTenancy.rbtInterface === 'LXP' && !!this.landingPage();
  }

  navigatetohome(): void {
    this.store(enAppSession.isFromCart, '');
    this.store(enAppSession.isLoginPage, false);
    void this._base._navigation.router.navigateByUrl(`/${this.landingPage()}`);
  }

  /** Phones show none. */
  private landingPage(): string {
    if (this._base._commonService.isMobile()) return '';
    return landingPageOf(this._multiTenancy.txtLandingPageDefaultURL);
  }
}
