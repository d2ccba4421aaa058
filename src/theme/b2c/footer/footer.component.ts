/*
 * Picks the footer by the organisation's page template. The constructor builds the links at once
 * and starts loadFooter, which waits for the app, sets the signal that the template switches on,
 * and marks the body for visitors. Until then, and for any layout but template5 and template6, no
 * footer is shown.
 */
import { Component, inject, signal } from '@angular/core';
import { Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { type PageLayout, pageLayout } from '@/core/domain/domain-facts';
import { FooterComponent, type FooterPages } from '@/layout/frame.exports';
import { ClientFooterComponent } from './client-footer.component';
import { legalPage } from './legal-page';

/** What stands under every page of the consumers' portal: the client firm's own footer, or the usual one. */
@Component({
  selector: 'app-footer-b2c',
  imports: [ClientFooterComponent, FooterComponent],
  template: `
    @switch (currentDomainTemp()) {
      @case ('template5') {
        <app-client-footer id="template5" />
      }
      @case ('template6') {
        <app-footer id="template6" [isPortal]="true" [pages]="pages" />
      }
    }
  `,
})
export class B2cFooterComponent extends BaseComponent {
  private readonly switches = inject(Switches);
  /** The organisation's page template, empty until it is known. */
  protected readonly currentDomainTemp = signal<PageLayout | ''>('');
  protected readonly pages: FooterPages;

  constructor() {
    super();
    // Read once: the links and the class on the body both rest on this value, and a later sign-in
    // does not change them here.
    const isSignedIn = this._base._appSessionObject.isSignedIn();
    const path = (name: string) => legalPage(name, isSignedIn);
    // Only template6 receives these. For "aboutus" the path is "/aboutus/lg" when signed in and
    // "/b2caboutus" otherwise.
    this.pages = [
      ['rbtShowAboutUS', { label: 'ABOUTUS', path: path('aboutus') }],
      ['rbtShowDisclaimer', { label: 'DISCLAIMER', path: path('disclaimer') }],
      [
        'rbtShowTermsAndConditions',
        { label: 'TERMSANDCONDITIONS', path: path('termsandcondition') },
      ],
      ['rbtShowprivacypolicy', { label: 'SECURITYANDPRIVACY', path: path('securityandprivacy') }],
    ];
    // A constructor cannot wait, so the footer appears later, when the signal changes.
    void this.loadFooter(isSignedIn);
  }

  private async loadFooter(isSignedIn: boolean): Promise<void> {
    // The switch for the template is read only after this, so it must stay first.
    await this._base._commonService.isAppInitialized();
    const template = pageLayout(this.switches.value('ddlTemplates'));
    this.currentDomainTemp.set(template);
    // Organisations' style sheets tell visitors' pages by this class.
    document.body.classList.toggle('before_login', template === 'template6' && !isSignedIn);
  }
}
