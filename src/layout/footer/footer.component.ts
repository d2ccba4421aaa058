import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService, NavigationService } from '@/appservices';
import { Events } from '@/core/events';
import { Switches } from '@/core/domain/switches';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { webAddress } from '@/core/navigation/web-address';
import { environment } from '@/environments/environment';

interface FooterLink {
  /** Translation key. */
  label: string;
  path: string;
}

interface OutsideLink {
  name: string;
  address: string;
  shape: string;
}

const pages: [SwitchKey, FooterLink][] = [
  ['rbtShowAboutUS', { label: 'ABOUTUS', path: '/aboutus' }],
  ['rbtShowDisclaimer', { label: 'DISCLAIMER', path: '/disclaimer' }],
  ['rbtShowTermsAndConditions', { label: 'TERMSANDCONDITIONS', path: '/termsandconditions' }],
  ['rbtShowprivacypolicy', { label: 'SECURITYANDPRIVACY', path: '/securityprivacy' }],
];

const networks: [SwitchKey, name: string, shape: string][] = [
  [
    'txtAppleAppLink',
    'App Store',
    'M12 8c1-2 3-3 5-2 1 0 2 1 3 2-3 2-2 6 1 7-1 3-3 6-5 6-1 0-2-1-4-1s-2 1-4 1c-3 0-6-6-6-10 0-3 2-5 5-5 2 0 3 2 5 2zM12 6c0-2 1-4 3-4',
  ],
  ['txtAndroidAppLink', 'Google Play', 'M6 3l13 9-13 9zM6 3l9 12M6 21l9-12'],
  ['txtFacebookUrl', 'Facebook', 'M14 21v-8h3l1-4h-4V7c0-1 1-2 2-2h2V2h-3c-3 0-5 2-5 5v2H7v4h3v8z'],
  ['txtTwitterUrl', 'Twitter', 'M4 4l16 16M20 4L4 20'],
  ['txtYoutubeUrl', 'YouTube', 'M3 6h18v12H3zM10 9l5 3-5 3z'],
  ['txtLinkedInLink', 'LinkedIn', 'M5 9v11M5 5h0M10 20V9M10 13c0-3 8-6 8 1v6'],
];

/** What stands under every page: a short line of the organisation, or links and addresses of it. */
@Component({
  selector: 'app-footer',
  imports: [TranslatePipe],
  templateUrl: './footer.component.html',
  styleUrl: './footer.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FooterComponent {
  private readonly common = inject(CommonService);
  private readonly events = inject(Events);
  private readonly navigation = inject(NavigationService);
  private readonly switches = inject(Switches);

  readonly isPoweredByTarnelInfo = signal(false);
  readonly AdvancedFooter = signal(false);
  readonly isConsumerDomain = signal(false);
  /** Inside Microsoft Teams, and until it is known whether the app is there, there is no footer. */
  readonly shows = computed(
    () =>
      this.isPoweredByTarnelInfo() &&
      this.common.isMSTeams === false &&
      (this.AdvancedFooter() || !this.isConsumerDomain()),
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
    else if (this.isMobile) await this.readPhoneLinks();
    this.isPoweredByTarnelInfo.set(true);
  }

  private async readLinks(is: (key: SwitchKey, value: string) => Promise<boolean>): Promise<void> {
    const shown = await Promise.all(pages.map(([key]) => is(key, 'yes')));
    this.links.set(pages.filter((_, index) => shown[index]).map(([, link]) => link));
    this.visit.set(webAddress(await this.switches.value('txtVisit')));
    if (this.isMobile) return;
    const found = await Promise.all(
      networks.map(async ([key, name, shape]) => ({
        name,
        shape,
        address: webAddress(await this.switches.value(key)),
      })),
    );
    this.outside.set(found.filter(({ address }) => address));
  }

  private async readPhoneLinks(): Promise<void> {
    const privacy = webAddress(await this.switches.value('txtPrivacyPolicyURL2'));
    const terms = webAddress(await this.switches.value('txtTNCURL2'));
    this.outside.set(
      [
        { name: 'SECURITYANDPRIVACY', address: privacy, shape: '' },
        { name: 'TERMSANDCONDITIONS', address: terms, shape: '' },
      ].filter(({ address }) => address),
    );
  }
}
