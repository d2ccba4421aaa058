import { Injectable, inject, signal } from '@angular/core';
import { AppSessionObject, CommonService, enAppSession, Switches } from '@/appservices';
import { AuthService } from '@/auth/auth-service.exports';
import { Latest } from '@/core/latest';
import { answerOf } from '@/core/server/answer-of';
import { staffHeader } from './header-plan';

export interface NetworkPerson {
  full_name: string;
  Email: string;
}

export type HeaderPane = 'notifications' | 'network' | 'user' | 'search';

/** What the header shows. Its topics' services write it; they and the view read it. */
@Injectable()
export class HeaderState {
  private readonly auth = inject(AuthService);
  private readonly common = inject(CommonService);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);

  readonly plan = signal(staffHeader);

  /** The list or field that lies open under the header: one at a time. */
  readonly pane = signal<HeaderPane | null>(null);
  readonly mode = signal<'admin' | 'user'>('user');
  readonly domainID = signal('');

  readonly title = signal('');
  readonly isAdmin = signal(false);
  readonly IsShowAnnouncement = signal(false);
  readonly isMyNetworkEnabled = signal(false);
  readonly relationshipData = new Latest(
    async () => (await answerOf(this.auth.getRelationShip<NetworkPerson>(this.domainID()))) ?? [],
  );

  // The learner's own pane reads the rest as it stands when somebody opens it.

  readonly emailID = () => this.session.text(enAppSession.Email);
  readonly hideProfileForSSO = () =>
    this.session.text(enAppSession.hideProfile) === 'true' &&
    this.switches.isOn('txtHideProfileForSSO');
  readonly isShowManageDownload = () => this.switches.isOn('rbtShowManageDownloads');
  readonly userManualEnabled = () =>
    this.switches
      .checked('chkUsermanual')
      .includes(this.mode() === 'admin' ? 'Admin Side' : 'User Side');
  readonly hasSupport = () => this.switches.checked('chkModules').includes('IMS');
  readonly txtSupportModuleText = () => this.switches.value('txtSupportModuleText') || 'SUPPORT';
  readonly rbtTakeScreenshots = () => this.switches.isOn('rbtTakeScreenshots');
  readonly isContactUS = () =>
    this.plan().hasContact ||
    this.switches.isOn('rbtShowContactUs') ||
    this.switches.isOn('rbtIsContachUs');

  /** Is this way to the administration one of the organisation's? */
  hasAdminView(name: 'advance' | 'old'): boolean {
    const views = this.switches.checked('chkAdminViewTemplate');
    return this.isAdmin() && views.some((view) => view.toLowerCase() === `${name} admin view`);
  }

  /** A phone build for administrators alone has no area to switch to. */
  get isOnlyAdmin(): boolean {
    return this.common.isMobile() && this.common.userType === 'OnlyAdmin';
  }

  toggle(pane: HeaderPane): void {
    this.pane.update((open) => (open === pane ? null : pane));
  }
}
