/*
 * Prepares what the client firm's footer shows, once, as the component is created: links, numbers
 * and years come from clientFirm, the logo from the session's domain, and the device decides on
 * store links and dialling. The methods then lead on from there, to a legal page inside the app or
 * to the device's own phone and mail. Fields are set from top to bottom, so device and firm must
 * stay above those that read them.
 */
import { Component, inject } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { webAddress } from '@/core/navigation/web-address';
import { Device } from '@/device/device';
import { clientFirm } from '@/environments/client-firm';
import { NetworkLinksComponent } from '@/ui/network-links.component';
import { legalPage } from './legal-page';

/** The client firm's footer: its legal pages, its addresses and what the law wants to stand there. */
@Component({
  selector: 'app-client-footer',
  imports: [NetworkLinksComponent, TranslatePipe],
  templateUrl: './client-footer.component.html',
  styleUrl: './client-footer.component.css',
})
export class ClientFooterComponent extends BaseComponent {
  private readonly device = inject(Device);

  protected readonly firm = clientFirm;
  protected readonly site = webAddress(this.firm.site);
  /**
   * A first year of 2010 gives "2010–2024" in 2024. Without a first year the filter leaves the
   * current one alone, with no dash.
   */
  protected readonly years = [this.firm.firstYear, new Date().getFullYear()]
    .filter(Boolean)
    .join('–');
  protected readonly logo = `./assets/${this._base._appSessionObject.domainId}/media/img/footer_logo.png`;

  /**
   * The name becomes part of the address through legalPage: "help" leads to "/help/lg" or
   * "/b2chelp". The event is what the log receives, and its spelling differs from the name in
   * places.
   */
  protected readonly pages = [
    { label: _('ABOUTUS'), name: 'aboutus', event: 'event_aboutus' },
    { label: _('RISKFACTORSANDDISCLAIMERS'), name: 'disclaimer', event: 'event_disclaimer' },
    { label: _('HELP'), name: 'help', event: 'event_help' },
    {
      label: _('TERMSANDCONDITIONSHEADING'),
      name: 'termsandcondition',
      event: 'event_terms&condition',
    },
    {
      label: _('SECURITYANDPRIVACY'),
      name: 'securityandprivacy',
      event: 'event_security&privacy',
    },
    {
      label: _('ANTICORRUPTIONPOLICY'),
      name: 'anticorruptionpolicy',
      event: 'event_anticorruptionpolicy',
    },
  ];

  /** In the app nobody needs to be led to it. */
  protected readonly stores = this.device.isPhone
    ? []
    : [
        { name: 'App Store', address: webAddress(this.firm.stores.apple) },
        { name: 'Google Play', address: webAddress(this.firm.stores.android) },
      ];
  protected readonly networks = [
    { name: 'Facebook', address: webAddress(this.firm.social.facebook) },
    { name: 'Twitter', address: webAddress(this.firm.social.twitter) },
    { name: 'YouTube', address: webAddress(this.firm.social.youtube) },
    { name: 'LinkedIn', address: webAddress(this.firm.social.linkedIn) },
  ];

  /**
   * A number that the firm does not have goes together with its label.
   */
  protected readonly numbers = [
    { label: _('TELEPHONENO'), number: this.firm.telephone },
    { label: _('FAXNO'), number: this.firm.fax },
  ].filter(({ number }) => number);
  /** Only Android's phones are called from here. */
  protected readonly dials = this.device.isAndroid;

  protected open({ name, event }: { name: string; event: string }): void {
    window.scrollTo({ top: 0 });
    const { _appSessionObject, _loggingService, _navigation } = this._base;
    // Whether somebody is signed in is asked at the time of the call, so the address fits somebody
    // who has signed in since the footer was made.
    _navigation.navigate([legalPage(name, _appSessionObject.isSignedIn())]);
    void _loggingService.setEventslog(event, 'Click');
  }

  protected dialerNumber(event: Event, number: string): void {
    // Keeps the link from being followed as well, since the number is opened outside the app
    // instead.
    event.preventDefault();
    this.device.windows.openOutside(`tel:${number}`);
  }

  protected mail(event: Event, address: string): void {
    // Returning before preventDefault leaves the link to the browser; only on a phone does the
    // app's own mail function take over.
    if (!this.device.isPhone) return;
    event.preventDefault();
    this._base._commonService.emailopen(address);
  }
}
