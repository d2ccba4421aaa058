import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import {
  ApiService,
  AppSessionObject,
  CommonService,
  enAppSession,
  MultiTenancy,
} from '@/appservices';
import { FileManagerService } from '@/core/files/file-manager-service';
import { AuthService } from '@/auth/auth-service.module';
import { Events } from '@/core/events';
import { inAdminArea } from '@/core/navigation/page-address';
import { Switches } from '@/core/domain/switches';
import { Learner } from '@/core/session/learner';
import { UserModules } from '@/core/session/user-modules';
import { readFlag } from '@/wire/answers';
import { HeaderState, type NetworkPerson } from './header-state';

/** Fills the header from the organisation's switches and the learner's session. */
@Injectable()
export class HeaderSetup {
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly common = inject(CommonService);
  private readonly events = inject(Events);
  private readonly fileManager = inject(FileManagerService);
  private readonly learner = inject(Learner);
  private readonly modules = inject(UserModules);
  private readonly session = inject(AppSessionObject);
  private readonly state = inject(HeaderState);
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);

  /** Runs when the header appears, after a sign-out and when the language was reset. */
  async start(): Promise<void> {
    const { state } = this;
    state.domainID.set(await this.common.isAppInitialized());
    state.mode.set(inAdminArea() ? 'admin' : 'user');
    await Promise.all([this.readModules(), this.readEntries(), this.loadUserDetails()]);
    this.tenancy.setProjetIconTitle();
  }

  async loadUserDetails(): Promise<void> {
    const { state } = this;
    const read = (key: enAppSession) => this.session.text(key);
    this.learner.read();
    const photo = this.learner.picture();
    if (photo && this.common.isMobile()) {
      void this.fileManager.offlineImagesStore(photo, 'commonImages');
    }
    state.emailID.set(read(enAppSession.Email));
    if (state.plan().hasNews && readFlag(await this.switches.value('rbtPayment'))) {
      state.rbtInterface.set((await this.switches.value('rbtInterface')).toUpperCase());
    }
    const isAdmin = ['Admin', 'Administrator'].includes(read(enAppSession.UserType));
    if (isAdmin && (!this.common.isMobile() || state.isOnlyAdmin)) {
      state.isAdmin.set(await this.tenancy.isAdminButtonVisible());
    }
  }

  private async readModules(): Promise<void> {
    const { state } = this;
    const modules = await this.switches.checked('chkModules');
    state.supportDataValue.set(modules.includes('IMS') ? 'IMS' : '');
    if (!state.plan().hasNews) return;
    if (modules.some((name) => name.toUpperCase().includes('ANNOUNCEMENT'))) {
      state.IsShowAnnouncement.set(true);
    }

    const own = await this.modules.stored();
    if (!own.some(({ Name }) => Name.toUpperCase() === 'TAB_MYNETWORK')) return;
    state.isMyNetworkEnabled.set(true);
    await this.getRelationShip();
  }

  private async getRelationShip(): Promise<void> {
    const people = await firstValueFrom(
      this.auth.getRelationShip<NetworkPerson>(this.state.domainID()),
    ).catch(() => null);
    if (people?.length) this.state.relationshipData.set(people);
  }

  private async readEntries(): Promise<void> {
    const { state, switches } = this;
    state.title.set(await switches.value('txtProjectTitle'));
    state.txtSupportModuleText.set((await switches.value('txtSupportModuleText')) || 'SUPPORT');
    if ((await this.session.get(enAppSession.hideProfile)) === true) {
      state.hideProfileForSSO.set((await switches.value('txtHideProfileForSSO')).toUpperCase());
    }
    state.rbtTakeScreenshots.set((await switches.value('rbtTakeScreenshots')).toLowerCase());
    state.isShowManageDownload.set((await switches.value('rbtShowManageDownloads')).toLowerCase());
    state.rbtInterface.set(await switches.value('rbtInterface'));
    state.rbtShowContactUs.set((await switches.value('rbtShowContactUs')).toUpperCase());
    state.isContactUS.set((await switches.value('rbtIsContachUs')).toUpperCase());
    if (
      state.mode() === 'user' &&
      (await switches.value('rbtBusinessModel')).toLowerCase() === 'b2c'
    ) {
      this.events.publish('switchDomainModel', 'b2c');
    }

    // More than two boxes mean nothing here.
    const pair = async (key: 'chkUsermanual' | 'chkAdminViewTemplate') => {
      const checked = await switches.checked(key);
      return checked.slice(0, checked.length === 2 ? 2 : 1);
    };
    const manuals = await pair('chkUsermanual');
    state.userManualEnabled.set(manuals.find((place) => place === 'User Side') ?? '');
    state.userManualEnabledAdmin.set(manuals.find((place) => place === 'Admin Side') ?? '');
    const views = (await pair('chkAdminViewTemplate')).map((view) => view.toLowerCase());
    state.isAdvanceAdmin.set(views.includes('advance admin view'));
    state.isOldAdmin.set(views.includes('old admin view'));
  }
}
