import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService, NavigationService } from '@/appservices';
import { Events } from '@/core/events';
import { Switches } from '@/core/domain/switches';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { siteAddress } from '@/core/navigation/web-address';
import { environment } from '@/environments/environment';
import { NetworkLinksComponent } from '@/ui/network-links.component';

interface FooterLink {
  /** Translation key. */
  label: string;
  path: string;
}

interface OutsideLink {
  name: string;
  address: string;
}

/** The organisation's own pages, each with the switch that shows its link. */
export type FooterPages = readonly (readonly [SwitchKey, FooterLink])[];

const regularPages: FooterPages = [
  ['rbtShowAboutUS', { label: 'ABOUTUS', path: '/aboutus' }],
  ['rbtShowDisclaimer', { label: 'DISCLAIMER', path: '/disclaimer' }],
  ['rbtShowTermsAndConditions', { label: 'TERMSANDCONDITIONS', path: '/termsandconditions' }],
  ['rbtShowprivacypolicy', { label: 'SECURITYANDPRIVACY', path: '/securityprivacy' }],
];

const networks: [SwitchKey, name: string][] = [
  ['txtAppleAppLink', 'App Store'],
  ['txtAndroidAppLink', 'Google Play'],
  ['txtFacebookUrl', 'Facebook'],
  ['txtTwitterUrl', 'Twitter'],
  ['txtYoutubeUrl', 'YouTube'],
  ['txtLinkedInLink', 'LinkedIn'],
];

/** What stands under every page: a short line of the organisation, or links and addresses of it. */
@Component({
  selector: 'app-footer',
  imports: [NetworkLinksComponent, TranslatePipe],
  templateUrl: './footer.component.html',
  styleUrl: './footer.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FooterComponent {
  private readonly common = inject(CommonService);
  private readonly events = inject(Events);
  private readonly navigation = inject(NavigationService);
  private readonly switches = inject(Switches);

  readonly pages = input(regularPages);
  /** The consumer portal's footer shows every address, also on a phone, and no tools beside its short line. */
  readonly isPortal = input(false);

  readonly isPoweredByTarnelInfo = signal(false);
  readonly AdvancedFooter = signal(false);
  readonly isConsumerDomain = signal(false);
  /** Inside Microsoft Teams, and until it is known whether the app is there, there is no footer. */
  readonly shows = computed(
    () =>
      this.isPoweredByTarnelInfo() &&
      this.common.isMSTeams === false &&
      (this.AdvancedFooter() || this.isPortal() || !this.isConsumerDomain()),
  );

  readonly isMobile = this.common.isMobile();
  readonly version = computed(() => `ver : ${this.common.version}`);
  readonly year = new Date().getFullYear();
  readonly makerSite = environment.maker.site;
  readonly productLogo = environment.maker.productLogo;
  readonly copyText = signal('');
  readonly supportDataValue = signal('');
  readonly links = signal<FooterLink[]>([]);
  readonly visit = signal('');
  readonly outside = signal<OutsideLink[]>([]);

  constructor() {
    this.common.init();
    void this.loadFooter();
  }

  navigateTo(path: string): void {
    this.navigation.navigate([path]);
  }

  private async loadFooter(): Promise<void> {
    await this.common.isAppInitialized();
    const is = async (key: SwitchKey, value: string) =>
      (await this.switches.value(key)).toLowerCase() === value;
    if (await is('rbtPoweredByTarnelInfo', 'no')) return;
    const advanced = !(await is('rbtIsAdvancedFooter', 'no'));
    this.AdvancedFooter.set(advanced);
    if (!advanced && (await is('rbtBusinessModel', 'b2c'))) {
      this.isConsumerDomain.set(true);
      this.events.publish('switchDomainModel', 'b2c');
    }
    this.copyText.set(await this.switches.value('txtCopyright'));
    const modules = await this.switches.checked('chkModules');
    this.supportDataValue.set(modules.includes('IMS') ? 'IMS' : '');
    if (advanced) await this.readLinks(is);
    else if (!this.isPortal()) await this.readLegalLinks();
    this.isPoweredByTarnelInfo.set(true);
  }

  private async readLinks(is: (key: SwitchKey, value: string) => Promise<boolean>): Promise<void> {
    const pages = this.pages();
    const shown = await Promise.all(pages.map(([key]) => is(key, 'yes')));
    this.links.set(pages.filter((_, index) => shown[index]).map(([, link]) => link));
    this.visit.set(siteAddress(await this.switches.value('txtVisit')));
    if (this.isMobile && !this.isPortal()) return;
    const found = await Promise.all(
      networks.map(async ([key, name]) => ({
        name,
        address: siteAddress(await this.switches.value(key)),
      })),
    );
    this.outside.set(found.filter(({ address }) => address));
  }

  private async readLegalLinks(): Promise<void> {
    const privacy = siteAddress(await this.switches.value('txtPrivacyPolicyURL2'));
    const terms = siteAddress(await this.switches.value('txtTNCURL2'));
    this.outside.set(
      [
        { name: 'SECURITYANDPRIVACY', address: privacy },
        { name: 'TERMSANDCONDITIONS', address: terms },
      ].filter(({ address }) => address),
    );
  }
}
