/*
 * Turns the id in the address into a page and an account, then takes one of three ways: straight
 * to the page if a fitting session is open, through an automatic sign-in if the switch allows it,
 * or to a sign-in page that is told where to return. `SignOn` gets the whole of `follow` as a
 * callback and is provided by the component, so each visit has its own. Trouble leaves `follow` as
 * an exception.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { MultiTenancy } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import * as StoredKeys from '@/core/session/stored-keys';
import { routeTo } from '@/core/navigation/segments';
import { loginPage } from '@/core/navigation/start-page';
import { withQuery } from '@/core/server/query';
import { activityLog } from '@/logging/activity-log';
import { AuthService, type DeepLinkReply } from '../../auth-service';
import { MasterDataService } from '../../master-data-service';
import { SignOnComponent } from '../../sign-on/sign-on.component';
import { SignOn, SignOnFailure } from '../../sign-on/sign-on';
import { routeOf } from './deep-link';

/** Leads from a link that somebody was sent straight to its page, signed in where possible. */
@Component({
  selector: 'app-auth-deeplinkurlwithsso-token',
  imports: [SignOnComponent],
  providers: [SignOn],
  template: `<app-sign-on progress="PLEASEWAITWEAREREDIRECTING" />`,
})
export class DeeplinkUrlwithSsoComponent extends BaseComponent {
  private readonly _authService = inject(AuthService);
  private readonly _masterDataService = inject(MasterDataService);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly route = inject(ActivatedRoute);
  private readonly signOn = inject(SignOn);
  private readonly switches = inject(Switches);
  /**
   * Preset as a failure; `resolve` adds only the alert that tells its cases apart.
   */
  private readonly log = activityLog({
    type: 'DEEPLINKURL',
    section: 'DEEPLINKURL',
    action: 'VALIDATEKEY',
    message: 'USERHASACCESSTHEURL',
    status: 'FAILED',
  });

  constructor() {
    super();
    const source = { module: 'DeepLinkURL SSO', file: 'deeplinkurlwithsso.component' };
    this.signOn.begin(source, () => this.follow());
  }

  private async follow(): Promise<void> {
    await this.signOn.loadOrganisation();
    // A missing parameter becomes an empty string and ends in the next line, before anything is
    // stored or requested.
    const uniqueID = String(this.route.snapshot.params['uniqueurl'] ?? '');
    if (!uniqueID) throw new SignOnFailure(_('TOKENNOTFOUND'), { isFinal: true });
    localStorage.setItem(StoredKeys.linkId, uniqueID);
    const link = await this.resolve(uniqueID);
    this.signOn.forgetAddress();
    // Worked out before the session is looked at, because all three ways need it.
    // "elearn/{{Param1}}" with Param1 "7" gives two segments: "elearn" and the enciphered 7.
    const page = routeOf(link, (text) => this._base._encryptedStorage.encrypt(text));
    // With the switch on, the session is compared with the link's user; with it off an empty code
    // is passed, so that user plays no part.
    const signsIn = this.switches.isOn('rbtDeepLinkwithautologin');
    if (await this.signOn.isSessionOf(signsIn ? link.UserCode : '')) {
      this._base._navigation.navigate(page);
    } else if (signsIn) {
      await this.signIn(link, uniqueID, page);
    } else {
      this.askWho(page);
    }
  }

  private async resolve(uniqueID: string): Promise<DeepLinkReply> {
    const answer = this._authService.deepLinkUrl({ uniqueID });
    // A failed call is logged with its own message and thrown on unchanged, apart from an answer
    // that merely isn't 'Success'.
    const link = await firstValueFrom(answer).catch((error: unknown) => {
      this.log({ alert: (error as Error).message });
      throw error;
    });
    if (link?.ResponseType === 'Success') return link;
    this.log({ alert: 'URLEXPIRED' });
    // The log says URLEXPIRED either way; only the text on show depends on whether somebody is
    // signed in.
    const isSignedIn = this._base._appSessionObject.isSignedIn();
    throw new SignOnFailure(isSignedIn ? _('INVALIDLINK') : _('URLEXPIRED'));
  }

  private async signIn(link: DeepLinkReply, uniqueID: string, page: string[]): Promise<void> {
    const result = await this.signOn.ask(() =>
      this._authService.ssoLoginDeeplink({ emailID: link.UserCode }),
    );
    // It signs in once: whoever finds it later is nobody.
    const Ref_Domain_ID = this._base._appSessionObject.domainId;
    // The link is marked before the session opens. If marking fails, the exception ends the method
    // and no session is opened; if `open` declines afterwards, the link has been marked all the
    // same.
    await firstValueFrom(
      this._authService.updateDeeplinkStatusDetails({ uniqueID, Ref_Domain_ID }),
    );
    if (!(await this.signOn.open(result))) return;
    // Any count but 0 leads by way of /masterdata. The page waits in localStorage as JSON, which
    // keeps the route's segments apart.
    if (this._masterDataService.checkMandatoryLength(result) === 0) {
      this._base._navigation.navigate(page);
      return;
    }
    localStorage.setItem(StoredKeys.pageAfterMasterData, JSON.stringify(page));
    this._base._navigation.navigate(['/masterdata']);
  }

  /** They sign in first, and come to the page from there. */
  private askWho(page: string[]): void {
    // Some come in by their company's portal, which knows nothing of this address.
    this._base._encryptedStorage.set(StoredKeys.linkedPage, JSON.stringify(page));
    const model = this._multiTenancy.currentDomainModel;
    const returnUrl = `/${routeTo(page, model, location.pathname).join('/')}`;
    // The keys are in lower case because the model is lowered before the look-up: "B2C" leads to
    // /b2chome, and a model without an entry to the ordinary login page.
    const doors: Record<string, string> = { b2c: 'b2chome', coaching: 'coaching/login' };
    const door = doors[model.toLowerCase()] ?? loginPage;
    void this._base._navigation.router.navigateByUrl(withQuery(`/${door}`, { returnUrl }));
  }
}
