/*
 * Offers a drop-down that switches the sign-in to another organisation. The constructor fills it
 * from the build's countries or from the server's domains, and both ways preset the address in the
 * shared LoginState, which decides the selected option. A change goes through changeDomain() to
 * Organisations, which loads the chosen one and restarts the sign-in.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { CommonService, EncryptedStorage, enAppSession } from '@/appservices';
import { plainAddress, siteOwner } from '@/core/domain/address';
import { environment } from '@/environments/environment';
import { isSame } from '@/wire/answers';
import { AuthService } from '../../auth-service';
import { LoginState } from '../login/login-state';
import { Organisations } from './organisations';

interface Choice {
  DomainName: string;
  text: string;
}

/** Switches between an organisation and those below it, or between the countries of one. */
@Component({
  selector: 'app-domain-list',
  imports: [TranslatePipe],
  providers: [Organisations],
  template: `
    @if (shown()) {
      <label class="field">
        {{ (byCountry ? 'COUNTRY' : 'ORGANISATION') | translate }}
        <select #chosen id="DD_B2B_USER_LOGIN_DOMAIN" (change)="changeDomain(chosen.value)">
          @for (one of getDomainData(); track one.DomainName) {
            <option [value]="one.DomainName" [selected]="one.DomainName === state.model.domainurl">
              {{ one.text }}
            </option>
          }
        </select>
      </label>
    }
  `,
})
export class DomainListComponent {
  private readonly _authService = inject(AuthService);
  private readonly _commonService = inject(CommonService);
  /**
   * An instance of its own, by the providers above: its busy and domainList signals are not shared
   * with other components.
   */
  private readonly organisations = inject(Organisations);
  protected readonly state = inject(LoginState);
  private readonly domainID = inject(EncryptedStorage).read(enAppSession.domainID) ?? '';

  /** Where people sign in by the organisation's own fields, the build knows its countries. */
  protected readonly byCountry = this.state.IsNewSignUp;
  protected readonly getDomainData = signal<Choice[]>([]);
  /**
   * A single entry leaves nothing to switch to, so the list appears from two on. Countries are
   * offered on mobile only.
   */
  protected readonly shown = computed(
    () => this.getDomainData().length > 1 && (!this.byCountry || this._commonService.isMobile()),
  );

  constructor() {
    if (this.byCountry) this.listCountries();
    else void this.getDomainList();
  }

  protected async changeDomain(address: string): Promise<void> {
    this.state.model.domainurl = address;
    const { view } = this.state;
    this.state.view = 'wait';
    // On success the view is not put back here, because choose() has by then sent 'proceed' to
    // restart the sign-in or navigated to a landing page. On failure the former view returns in
    // place of 'wait'.
    if (!(await this.organisations.choose(address))) this.state.view = view;
  }

  private listCountries(): void {
    const { countryDomains } = environment;
    const own = countryDomains.find(({ Ref_Domain_ID }) => Ref_Domain_ID === this.domainID);
    // The country of the stored domain, else the first one of the build, else an empty address.
    this.state.model.domainurl = (own ?? countryDomains[0])?.DomainName ?? '';
    this.getDomainData.set(
      countryDomains.map(({ DomainName, Abbreviation }) => ({ DomainName, text: Abbreviation })),
    );
  }

  private async getDomainList(): Promise<void> {
    // A failed request counts as an empty list, which keeps the drop-down hidden.
    const all = await firstValueFrom(this._authService.getAllDomain()).catch(() => []);
    const own = all.find((one) => isSame(one.Ref_Domain_ID, this.domainID));
    this.state.model.domainurl = own?.DomainName ?? '';
    // The site's own stays at the head: whoever has chosen one below it can choose again.
    const site = siteOwner();
    const head = all.find(({ DomainName }) => plainAddress(DomainName) === site) ?? own;
    // Keeps the head and its direct children. With head 5, a row with Ref_Domain_ID 5 stays, and
    // so does row 8 with Parent_ID 5, but row 9 with Parent_ID 8 is left out.
    const family = all.filter((one) =>
      [one.Parent_ID, one.Ref_Domain_ID].some((id) => isSame(id, head?.Ref_Domain_ID)),
    );
    this.getDomainData.set(family.map(({ DomainName }) => ({ DomainName, text: DomainName })));
  }
}
