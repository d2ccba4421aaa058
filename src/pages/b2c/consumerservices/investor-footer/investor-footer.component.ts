import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { _, TranslatePipe } from '@ngx-translate/core';
import { AppSessionObject, CommonService, Switches } from '@/appservices';
import { withOwnHeader } from '@/core/navigation/own-header';
import { webAddress } from '@/core/navigation/web-address';
import { clientFirm } from '@/environments/client-firm';
import { NetworkLinksComponent } from '@/ui/network-links.component';

const pages = [
  [_('ABOUTUS'), 'aboutus'],
  [_('RISKFACTORSANDDISCLAIMERS'), 'disclaimer'],
  [_('TERMSANDCONDITIONSHEADING'), 'termsandcondition'],
  [_('SECURITYANDPRIVACY'), 'securityandprivacy'],
  [_('ANTICORRUPTIONPOLICY'), 'anticorruptionpolicy'],
  [_('HELP'), 'help'],
] as const;

/** Pages with this footer have a header of their own, too. */
@Component({
  selector: 'app-investor-footer',
  imports: [NetworkLinksComponent, RouterLink, TranslatePipe],
  templateUrl: './investor-footer.component.html',
  styleUrl: './investor-footer.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvestorFooterComponent {
  private readonly _commonService = inject(CommonService);
  private readonly switches = inject(Switches);

  private readonly userHasLoggedIn = inject(AppSessionObject).isSignedIn();
  protected readonly currentYear = String(new Date().getFullYear());
  protected readonly owner = signal('');

  /** Whoever is signed in reads these pages inside the portal. */
  protected readonly pages = pages.map(([label, name]) => ({
    label,
    address: `/b2cinvestor/${name}${this.userHasLoggedIn ? '/lg' : ''}`,
  }));

  protected readonly networks = signal<{ name: string; address: string }[]>([]);

  protected readonly logo = computed(() => {
    const { brTopLeftLogo } = this._commonService;
    return brTopLeftLogo && this._commonService.pathbind(brTopLeftLogo, 'commonImages');
  });

  constructor() {
    withOwnHeader();
    void this.readOwner();
  }

  private async readOwner(): Promise<void> {
    await this._commonService.isAppInitialized();
    this.owner.set(await this.switches.value('txtCopyright'));
    const { facebook, linkedIn, youtube, twitter } = await this.social();
    this.networks.set(
      [
        { name: 'Facebook', address: webAddress(facebook) },
        { name: 'LinkedIn', address: webAddress(linkedIn) },
        { name: 'YouTube', address: webAddress(youtube) },
        { name: 'Twitter', address: webAddress(twitter) },
      ].filter(({ address }) => address),
    );
  }

  /** Only the client firm's own portal names its pages. */
  private async social(): Promise<typeof clientFirm.social> {
    const [template, facebook, twitter, youtube] = await Promise.all([
      this.switches.value('ddlTemplates'),
      this.switches.value('txtFacebookUrl'),
      this.switches.value('txtTwitterUrl'),
      this.switches.value('txtYoutubeUrl'),
    ]);
    if (template.toLowerCase() === 'template5') return clientFirm.social;
    return { facebook, twitter, youtube, linkedIn: '' };
  }
}
