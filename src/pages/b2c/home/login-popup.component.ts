import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { enAppSession, MultiTenancy, PageKeys, Switches } from '@/appservices';
import { DoorComponent, doorLook, PageLanguagesComponent } from '@/auth/door/door.exports';
import { Landing } from '@/auth/landing/landing.exports';
import { BaseComponent } from '@/core/base';
import { plainAddress } from '@/core/domain/address';
import { Events } from '@/core/events';
import { onPageEnter } from '@/core/navigation/page-entry';
import { loginPage } from '@/core/navigation/start-page';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { AlertComponent } from '@/ui/alert.component';
import { NoticeComponent } from '@/ui/notice.component';
import { unknownDistributor } from '../consumerservices/public-calls.exports';
import { DistributorPanelComponent } from './distributor-panel.component';
import { couponOfAddress, type Entry, offeredEntries, portalsOf, remembered } from './entries';
import { InvestorPanelComponent } from './investor-panel.component';

/** The partner as which the organisation's own people sign in. */
const staff = 'qmy';

const texts: Record<Entry, { name: string; hint: string }> = {
  investor: { name: _('INVESTOR'), hint: _('INVESTORHINT') },
  distributor: { name: _('DISTRIBUTOR'), hint: _('DISTRIBUTORHINT') },
  employee: { name: _('EMPLOYEE'), hint: _('EMPLOYEEHINT') },
};

/** Where consumers sign in: first who they are, then one form. */
@Component({
  selector: 'app-index',
  imports: [
    AlertComponent,
    DistributorPanelComponent,
    DoorComponent,
    InvestorPanelComponent,
    NgTemplateOutlet,
    NoticeComponent,
    PageLanguagesComponent,
    TranslatePipe,
  ],
  templateUrl: './login-popup.component.html',
  styleUrl: './login-popup.component.css',
})
export class B2cLoginPopupComponent extends BaseComponent {
  private readonly events = inject(Events);
  private readonly landing = inject(Landing);
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);
  private readonly coupon = couponOfAddress();
  private readonly remembered = remembered();

  /** The portal's frame may stand around it. */
  protected readonly isWholePage = document.querySelector('main') === null;
  protected readonly texts = texts;
  protected readonly door = doorLook();
  /** Whose form is open; null while somebody chooses. */
  protected readonly open = signal<Entry | null>(null);
  /** An app for many organisations, whose sign-in page asks which one it is. */
  protected readonly isForMany =
    this._base._commonService.isMobile() &&
    (environment.isDynamicBinding || (environment.isClientBinding && !environment.singleDomain));
  private readonly portals = portalsOf(this._base._commonService.isMobile());
  /** The app becomes that of the client's other portal. */
  protected readonly isMoving = signal(false);
  /** Somebody is about to choose: the forms load. */
  protected readonly aims = signal(false);
  protected readonly offered = onPageEnter(
    { key: PageKeys.PG_B2C_USER_HOME_INDEX, view: 'evt_vpv_tracking_login' },
    () => this.load(),
  );

  /** Who may sign in here; null for somebody who has done so. */
  private async load(): Promise<Entry[] | null> {
    const { _appSessionObject, _encryptedStorage } = this._base;
    this.tenancy.setProjetIconTitle();
    if (!this.coupon) {
      if (_appSessionObject.isSignedIn()) {
        void this.landing.openForConsumer();
        return null;
      }
      // The look of a partner who sent an earlier visitor.
      localStorage.setItem(StoredKeys.partner, '');
      _encryptedStorage.set(enAppSession.thirdPartyName, '');
    }
    const checked = this.switches.checked('chkLoginWindowPopUpActivation');
    const offered = offeredEntries(checked, this.portals);
    const [only, ...others] = offered;
    const first = this.coupon || unknownDistributor() ? 'distributor' : this.remembered;
    if (first && offered.includes(first) && !this.otherPortal(first)) this.open.set(first);
    else if (only && only !== 'employee' && !others.length) this.open.set(only);
    return offered;
  }

  protected choose(entry: Entry | null): void {
    this._base._alertService.hide();
    const portal = entry && this.otherPortal(entry);
    if (portal) void this.redirecttoDomain(portal, entry);
    else if (entry === 'employee') this.redirecttoemployee();
    else this.open.set(entry);
  }

  /** Where these people are at home; empty when they are here. */
  private otherPortal(entry: Entry): string {
    const portal = this.portals[entry] ?? '';
    const here = this._base._appSessionObject.text(enAppSession.domainUrl);
    return plainAddress(here) === plainAddress(portal) ? '' : portal;
  }

  /** Makes the app that of the client's other portal. Investors look around there first. */
  private async redirecttoDomain(address: string, entry: Entry): Promise<void> {
    const { _appSessionObject, _encryptedStorage, _navigation } = this._base;
    const left = _appSessionObject.text(enAppSession.DomainObject);
    this.isMoving.set(true);
    _encryptedStorage.set(enAppSession.defaultLanguage, '');
    _encryptedStorage.set(enAppSession.DomainObject, '');
    this.tenancy.isDomainCssLoaded = false;
    const isThere = await this.tenancy.initMultiTenancy(address).catch(() => '');
    // Whoever loads a portal tells when that fails. This one is still there then.
    if (!isThere) _encryptedStorage.set(enAppSession.DomainObject, left);
    this.isMoving.set(false);
    if (isThere && entry === 'investor') _navigation.navigate(['b2cinvestor']);
    else if (isThere) this.open.set(entry);
  }

  /** Back to the question which organisation it is; its answer leads on. */
  protected goBackToDomainSelection(): void {
    this._base._encryptedStorage.remove(StoredKeys.organisation);
    this.tenancy.isDomainCssLoaded = false;
    this.tenancy.currentDomainModel = '';
    void this._base._navigation.router.navigateByUrl(`/${loginPage}`);
  }

  /** To the sign-in of the organisation's own people. */
  private redirecttoemployee(): void {
    const { _commonService, _loggingService, _navigation } = this._base;
    void _loggingService.setEventslog('event_qmemployee_authentication', 'Click');
    if (_commonService.isMobile()) {
      localStorage.setItem(StoredKeys.partner, staff);
      this.events.publish('checkForThirdParty', staff);
      return;
    }
    _navigation.navigate(['b2cthirdpartylogin', staff]);
  }
}
