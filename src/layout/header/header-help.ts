/*
 * Carries out what the header offers as help: it opens the manual, takes a picture of the page on
 * the way to support, and makes links to write to people. The picture and the address of its page
 * are left in localStorage before the support page opens. It shares `HeaderState` with the
 * header's other services and closes the open pane through it.
 */
import { Injectable, inject } from '@angular/core';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  ModalService,
  NavigationService,
} from '@/appservices';
import { inAdminArea } from '@/core/navigation/page-address';
import { Switches } from '@/core/domain/switches';
import { webAddress } from '@/core/navigation/web-address';
import { Device } from '@/device/device';
import { withQuery } from '@/core/server/query';
import * as StoredKeys from '@/core/session/stored-keys';
import { wait } from '@/wire/wait';
import { HeaderState } from './header-state';

/** Help from the header: the manual, a picture of the page for support, people to ask. */
@Injectable()
export class HeaderHelp {
  private readonly common = inject(CommonService);
  private readonly device = inject(Device);
  private readonly modal = inject(ModalService);
  private readonly navigation = inject(NavigationService);
  private readonly state = inject(HeaderState);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);

  async user_Manual(): Promise<void> {
    const file = this.switches.value(inAdminArea() ? 'brHelpFile' : 'brUserHelpFile');
    const manual = file.replaceAll('zip', 'pdf');
    // A value that is no web address ends in the message below and is never completed with the
    // site's address.
    const address = webAddress(manual) && this.common.addressOnSite(manual);
    if (!address) {
      this.modal.error('NODOCUMENT');
      return;
    }
    // Only inside Teams is the person asked first; elsewhere the manual opens at once.
    const leaves =
      !this.common.isMSTeams ||
      (await this.device.person.confirm(
        'Are you sure you want to open this link in new Browser tab?',
      ));
    if (leaves) this.device.windows.openOutside(address);
  }

  /** Opens the support page with a picture of this one. */
  async takePicture(): Promise<void> {
    // Closed first, or the pane would be in the picture. Inside Teams no picture is taken, and the
    // support page opens directly.
    this.state.pane.set(null);
    if (!this.common.isMSTeams) {
      const header = document.getElementById('HeaderDiv');
      header?.setAttribute('hidden', '');
      try {
        // A phone first has to draw the page without its header. No loader: it would be in the picture.
        await wait(this.common.isMobile() ? 1000 : 0);
        // Storing can fail as well, for instance when the picture exceeds the storage's quota;
        // that ends in the same message as a failed picture.
        localStorage.setItem(StoredKeys.screenPicture, await this.device.person.screenPicture());
        localStorage.setItem(StoredKeys.picturedPage, this.pageAddress());
      } catch (error) {
        console.error(error);
        this.modal.error('NO_PICTURE_TAKEN');
        // Whoever gets no picture stays on the page. The `finally` block still runs and brings the
        // header back.
        return;
      } finally {
        header?.removeAttribute('hidden');
      }
    }
    this.navigation.navigate(['/support']);
  }

  simplifyEmail(address: string): string {
    return `mailto: ${address}`;
  }

  RedirectMSChat(address: string): void {
    this.device.windows.openOutside(
      withQuery('https://teams.microsoft.com/l/chat/0/0', { users: address }),
    );
  }

  private pageAddress(): string {
    const domain = this.session.text(enAppSession.domainUrl);
    return this.common.isMobile()
      ? location.href.replace(location.origin, '')
      : location.href.replace(domain || location.origin, '');
  }
}
