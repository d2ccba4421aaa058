/*
 * Decides from the organisation's switches what stands at the foot of a page. Nothing shows until
 * the app is initialized; then `isKnown` turns true, and the computed values work out whether
 * there is a footer, whether it is the advanced or the short one, and which links go with it. A
 * frame can hand in its own list of pages and say that it is the consumer portal. The footer also
 * announces the consumers' domain model when the switches call for it.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { CommonService, NavigationService, Switches } from '@/appservices';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { Events } from '@/core/events';
import { siteAddress } from '@/core/navigation/web-address';
import { environment } from '@/environments/environment';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { NetworkLinksComponent } from '@/ui/network-links.component';
import { readDenial, readWord } from '@/wire/answers';

interface FooterLink {
  /** Translation key. */
  label: string;
  path: string;
}

/** The organisation's own pages, each with the switch that shows its link. */
export type FooterPages = readonly (readonly [SwitchKey, FooterLink])[];

const regularPages: FooterPages = [
  ['rbtShowAboutUS', { label: 'ABOUTUS', path: '/aboutus' }],
  ['rbtShowDisclaimer', { label: 'DISCLAIMER', path: '/disclaimer' }],
  ['rbtShowTermsAndConditions', { label: 'TERMSANDCONDITIONS', path: '/termsandconditions' }],
  ['rbtShowprivacypolicy', { label: 'SECURITYANDPRIVACY', path: '/securityprivacy' }],
];

/** Addresses outside of the client, each with its switch and its name. */
type Sites = readonly (readonly [SwitchKey, name: string])[];

const networks: Sites = [
  ['txtAppleAppLink', 'App Store'],
  ['txtAndroidAppLink', 'Google Play'],
  ['txtFacebookUrl', 'Facebook'],
  ['txtTwitterUrl', 'Twitter'],
  ['txtYoutubeUrl', 'YouTube'],
  ['txtLinkedInLink', 'LinkedIn'],
];

const legalSites: Sites = [
  ['txtPrivacyPolicyURL2', 'SECURITYANDPRIVACY'],
  ['txtTNCURL2', 'TERMSANDCONDITIONS'],
];

/** What stands under every page: a short line of the organisation, or links and addresses of it. */
@Component({
  selector: 'app-footer',
  imports: [ModuleIconComponent, NetworkLinksComponent, TranslatePipe],
  templateUrl: './footer.component.html',
  styleUrl: './footer.component.css',
})
export class FooterComponent {
  private readonly common = inject(CommonService);
  private readonly navigation = inject(NavigationService);
  private readonly switches = inject(Switches);

  readonly pages = input(regularPages);
  /** The consumer portal's footer shows every address, also on a phone, and no tools beside its short line. */
  readonly isPortal = input(false);

  /** The organisation's switches can be read. */
  private readonly isKnown = signal(false);
  /**
   * Anything but a denial means the advanced footer. Before the switches are known this is false,
   * so a false value alone does not yet mean the short line.
   */
  readonly AdvancedFooter = computed(
    () => this.isKnown() && !readDenial(this.switches.value('rbtIsAdvancedFooter')),
  );
  /** Inside Microsoft Teams, and until it is known whether the app is there, there is no footer. */
  readonly shows = computed(
    () =>
      this.isKnown() &&
      this.common.isMSTeams === false &&
      !readDenial(this.switches.value('rbtPoweredByTarnelInfo')) &&
      (this.AdvancedFooter() || this.isPortal() || !this.isForConsumers()),
  );

  readonly version = computed(() => `ver : ${this.common.version}`);
  readonly year = new Date().getFullYear();
  readonly makerSite = environment.maker.site;
  readonly productLogo = environment.maker.productLogo;
  readonly copyText = computed(() => this.switches.value('txtCopyright'));
  readonly visit = computed(() => siteAddress(this.switches.value('txtVisit')));
  /**
   * The order of `pages` is the order of the links; a page whose switch is not on is left out.
   */
  readonly links = computed(() =>
    this.pages()
      .filter(([key]) => this.switches.isOn(key))
      .map(([, link]) => link),
  );
  /**
   * Advanced footers list the networks, except on a phone; short ones list the legal pages, and
   * only on a phone. The portal never counts as a phone here: its advanced footer keeps the
   * networks on a small device, and its short one lists nothing.
   */
  readonly outside = computed(() => {
    const onPhone = this.common.isMobile() && !this.isPortal();
    if (this.AdvancedFooter()) return onPhone ? [] : this.sitesOf(networks);
    return onPhone ? this.sitesOf(legalSites) : [];
  });
  /**
   * Support appears only where the organisation has the IMS module. The `_` returns its key
   * unchanged and merely marks it for the extraction of translations.
   */
  readonly tools = computed(() => [
    { name: 'home', label: _('HOME'), path: '/b2b/index' },
    ...(this.switches.checked('chkModules').includes('IMS')
      ? [{ name: 'support', label: _('SUPPORT'), path: '/b2b/support' }]
      : []),
    { name: 'settings', label: _('SETTINGS'), path: '/b2b/user/profile' },
  ]);

  constructor() {
    this.common.init();
    const events = inject(Events);
    void this.common.isAppInitialized().then(() => {
      // This has to come before `AdvancedFooter` is read. Otherwise that would still be false, and
      // consumers' organisations with an advanced footer would get the event, too.
      this.isKnown.set(true);
      if (!this.AdvancedFooter() && this.isForConsumers()) {
        events.publish('switchDomainModel', 'b2c');
      }
    });
  }

  private isForConsumers(): boolean {
    return readWord(this.switches.value('rbtBusinessModel')) === 'b2c';
  }

  navigateTo(path: string): void {
    this.navigation.navigate([path]);
  }

  private sitesOf(sites: Sites) {
    return sites
      .map(([key, name]) => ({ name, address: siteAddress(this.switches.value(key)) }))
      .filter(({ address }) => address);
  }
}
