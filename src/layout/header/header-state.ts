import { Injectable, inject, signal } from '@angular/core';
import { CommonService } from '@/appservices';
import { staffHeader } from './header-plan';

export interface NetworkPerson {
  full_name: string;
  Email: string;
}

export type HeaderPane = 'notifications' | 'network' | 'user' | 'search';

/** What the header shows. Its topics' services write it; they and the view read it. */
@Injectable()
export class HeaderState {
  private readonly common = inject(CommonService);

  readonly plan = signal(staffHeader);

  /** The list or field that lies open under the header: one at a time. */
  readonly pane = signal<HeaderPane | null>(null);
  readonly mode = signal<'admin' | 'user'>('user');
  readonly domainID = signal('');

  readonly title = signal('');
  readonly emailID = signal('');

  readonly isAdmin = signal(false);
  readonly isAdvanceAdmin = signal(false);
  readonly isOldAdmin = signal(false);
  readonly hideProfileForSSO = signal('NO');
  readonly txtSupportModuleText = signal('SUPPORT');
  /** "IMS" when the organisation has the support module. */
  readonly supportDataValue = signal('');
  readonly IsShowAnnouncement = signal(false);
  readonly rbtTakeScreenshots = signal('');
  readonly isShowManageDownload = signal('');
  readonly rbtShowContactUs = signal('NO');
  readonly isContactUS = signal('');
  readonly userManualEnabled = signal('');
  readonly userManualEnabledAdmin = signal('');
  readonly rbtInterface = signal('NA');
  readonly isMyNetworkEnabled = signal(false);
  readonly relationshipData = signal<NetworkPerson[]>([]);

  /** A phone build for administrators alone has no area to switch to. */
  get isOnlyAdmin(): boolean {
    return this.common.isMobile() && this.common.userType === 'OnlyAdmin';
  }

  toggle(pane: HeaderPane): void {
    this.pane.update((open) => (open === pane ? null : pane));
  }
}
