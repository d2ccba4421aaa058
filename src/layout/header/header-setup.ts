/*
 * Writes the organisation's switches and the learner's session into the shared HeaderState, from
 * which the view reads. The start sets the announcements, the domain ID, the mode and the title in
 * turn, since later steps build on earlier ones, and then loads the user details and the news side
 * by side.
 */
import { Injectable, inject } from '@angular/core';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  MultiTenancy,
  Switches,
} from '@/appservices';
import { AnnouncementService } from '@/core/domain/announcement-service';
import { FileManagerService } from '@/core/files/file-manager-service';
import { Events } from '@/core/events';
import { inAdminArea } from '@/core/navigation/page-address';
import { Learner } from '@/core/session/learner';
import { UserModules } from '@/core/session/user-modules';
import { readWord } from '@/wire/answers';
import { HeaderState } from './header-state';

/** Fills the header from the organisation's switches and the learner's session. */
@Injectable()
export class HeaderSetup {
  private readonly announcements = inject(AnnouncementService);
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
    const { state, switches } = this;
    // Before the page is drawn, which they would move.
    state.IsShowAnnouncement.set(state.plan().hasNews && this.announcements.isInUse());
    // Has to be set before readNews, because the relationship list is requested with this ID.
    state.domainID.set(await this.common.isAppInitialized());
    state.mode.set(inAdminArea() ? 'admin' : 'user');
    state.title.set(switches.value('txtProjectTitle'));
    this.tenancy.setProjetIconTitle();
    // Relies on the mode set just above; in the administration the domain model is not switched
    // here.
    if (state.mode() === 'user' && readWord(switches.value('rbtBusinessModel')) === 'b2c') {
      this.events.publish('switchDomainModel', 'b2c');
    }
    await Promise.all([this.loadUserDetails(), this.readNews()]);
  }

  async loadUserDetails(): Promise<void> {
    const { state } = this;
    this.learner.read();
    const photo = this.learner.picture();
    // Keeps a copy of the picture on a phone, without holding up the header.
    if (photo && this.common.isMobile()) {
      void this.fileManager.offlineImagesStore(photo, 'commonImages');
    }
    const type = this.session.text(enAppSession.UserType);
    const isAdmin = ['Admin', 'Administrator'].includes(type);
    // On a phone only the build for administrators alone asks for the button. Where nothing is
    // asked, isAdmin keeps the value it had, which is false at first.
    if (isAdmin && (!this.common.isMobile() || state.isOnlyAdmin)) {
      state.isAdmin.set(await this.tenancy.isAdminButtonVisible());
    }
  }

  private async readNews(): Promise<void> {
    const { state } = this;
    if (!state.plan().hasNews) return;
    const own = await this.modules.stored();
    // Compared in upper case, so the spelling of the stored name may vary. Without this module the
    // network list is not requested.
    if (!own.some(({ Name }) => Name.toUpperCase() === 'TAB_MYNETWORK')) return;
    state.isMyNetworkEnabled.set(true);
    await state.relationshipData.load();
  }
}
