/* eslint-disable @typescript-eslint/no-unused-vars -- the bodies follow */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { CouponReply, LanguageRow, SwitchOptionsRow } from './domain/replies';
import { reactive } from './reactive';

const notYet = (): never => {
  throw new Error('This operation is still being written.');
};

/** The organisation ("domain") that this client serves: finds it, loads it, wears its look. */
@Injectable({ providedIn: 'root' })
export class MultiTenancy {
  /** The domain's address without scheme and "www.". */
  domainName = '';
  domainID?: string;
  /** "b2b", "b2c" or "coaching": the prefix of the learner's routes. Empty until known. */
  @reactive accessor currentDomainModel = '';
  /** The consumer page template, such as "template1". */
  @reactive accessor currentDomainTemplate: string | undefined = undefined;
  /** "no": the app offers `activeModuleName` alone. */
  @reactive accessor isCompleteVersion = 'yes';
  @reactive accessor activeModuleName: string | undefined = undefined;
  /** "Single Topic Single Object" or "Single Topic Multiple Object". */
  @reactive accessor topicStructure: string | undefined = undefined;
  /** "without login" lets visitors reach the catalogue. */
  @reactive accessor loginJourny = '';
  /** "LXP" selects the learning-experience home pages. */
  @reactive accessor rbtInterface = '';
  /** Route of the landing page; "na" and "" mean none. */
  @reactive accessor txtLandingPageDefaultURL = 'na';
  /** Set it back to false before branding the page for another domain. */
  isDomainCssLoaded = false;
  couponcode?: string;

  /** Makes the domain ready and gives its id. The second argument has no effect. */
  initMultiTenancy(_address = '', _flag = false): Promise<string> {
    return notYet();
  }

  /** Derives the domain's facts from the stored switches and gives the business model. */
  getDomainDetails(): Promise<string> {
    return notYet();
  }

  loadDomain(_address: string): Promise<string> {
    return notYet();
  }

  getInitialDomainDetails(
    _address: string,
  ): Promise<{ Domaindata: SwitchOptionsRow[]; domainID: string; domainName: string }> {
    return notYet();
  }

  setDomainData(
    _reply: SwitchOptionsRow[],
    _domainID: string,
    _domainName: string,
  ): Promise<string> {
    return notYet();
  }

  getSSLFingerprint(): Promise<true> {
    return notYet();
  }

  getCouponDetails(_domainID: string, _coupon: string): Observable<CouponReply> {
    return notYet();
  }

  getGetLanguageMaster(_domainID: string): Observable<LanguageRow[]> {
    return notYet();
  }

  renderdomainTheme(_domainID: string): void {
    notYet();
  }

  setDomainconfiguration(domainID: string): void {
    this.renderdomainTheme(domainID);
  }

  loadLogoManagement(): void {
    notYet();
  }

  logoManagement(_mainLogo: string, _topLeftLogo: string): void {
    notYet();
  }

  setProjetIconTitle(): void {
    notYet();
  }

  /** The same for a page that a partner brands. */
  setProjetIconTitleForTP(): void {
    notYet();
  }

  getMetaTagsBind(): Promise<true> {
    return notYet();
  }

  validateClientAccessOverInternet(): Promise<string> {
    return notYet();
  }

  validateClientAccess_FromServer(): Promise<string> {
    return notYet();
  }

  isAdminButtonVisible(): Promise<boolean> {
    return notYet();
  }
}
