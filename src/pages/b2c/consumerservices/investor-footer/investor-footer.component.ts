import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { _, TranslatePipe } from '@ngx-translate/core';
import { AppSessionObject, CommonService, type Switches } from '@/appservices';
import { onceKnown } from '@/auth/door/door.exports';
import { pageLayout } from '@/core/domain/domain-facts';
import { withOwnHeader } from '@/core/navigation/own-header';
import { siteAddress } from '@/core/navigation/web-address';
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

/** Only the client firm's own portal names its pages. */
function social(on: Switches): typeof clientFirm.social {
  if (pageLayout(on.value('ddlTemplates')) === 'template5') return clientFirm.social;
  return {
    facebook: on.value('txtFacebookUrl'),
    linkedIn: on.value('txtLinkedInLink'),
    youtube: on.value('txtYoutubeUrl'),
    twitter: on.value('txtTwitterUrl'),
  };
}

/** Pages with this footer have a header of their own, too. */
@Component({
  selector: 'app-investor-footer',
  imports: [NetworkLinksComponent, RouterLink, TranslatePipe],
  templateUrl: './investor-footer.component.html',
  styleUrl: './investor-footer.component.css',
})
export class InvestorFooterComponent {
  private readonly _commonService = inject(CommonService);

  private readonly userHasLoggedIn = inject(AppSessionObject).isSignedIn();
  protected readonly currentYear = String(new Date().getFullYear());
  protected readonly owner = onceKnown((on) => on.value('txtCopyright'), '');

  /** Whoever is signed in reads these pages inside the portal. */
  protected readonly pages = pages.map(([label, name]) => ({
    label,
    address: `/b2cinvestor/${name}${this.userHasLoggedIn ? '/lg' : ''}`,
  }));

  protected readonly networks = onceKnown((on) => {
    const { facebook, linkedIn, youtube, twitter } = social(on);
    return [
      { name: 'Facebook', address: siteAddress(facebook) },
      { name: 'LinkedIn', address: siteAddress(linkedIn) },
      { name: 'YouTube', address: siteAddress(youtube) },
      { name: 'Twitter', address: siteAddress(twitter) },
    ].filter(({ address }) => address);
  }, []);

  protected readonly logo = computed(() => {
    const { brTopLeftLogo } = this._commonService;
    return brTopLeftLogo && this._commonService.pathbind(brTopLeftLogo, 'commonImages');
  });

  constructor() {
    withOwnHeader();
  }
}
