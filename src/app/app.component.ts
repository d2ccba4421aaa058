/*
 * Starts the app when the root component is built, and ties the loading screen and the message
 * dialog to it. An effect follows the signals of AppState and shows the loader while the routed
 * pages have to wait. awaitModal listens for messages before StartUp begins, keeps them until the
 * code of the dialog has arrived, then puts the dialog in place and has ModalService repeat them
 * in order.
 */
import { Component, effect, inject, viewChild, ViewContainerRef } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { CommonService, ModalService } from '@/appservices';
import { Events } from '@/core/events';
import { Helpers } from '@/core/helpers';
import type { ModalMessage } from '@/ui/modal-service';
import { MultilingualDirective } from '@/core/language/multilingual.directive';
import { AppState } from './app-state';
import { ConsumerPush } from './consumer-push/consumer-push';
import { RootNotices } from './notices/root-notices';
import { PhoneIntro } from './phone-intro/phone-intro';
import { PlatformFeedback } from './platform-feedback/platform-feedback';
import { StartUp } from './start-up';
import { TimeoutDialogComponent } from './timeout/timeout-dialog.component';
import { TimeoutWatch } from './timeout/timeout-watch';

/** The root of the page: starts the app and holds what may lie over every screen. */
@Component({
  selector: 'app-root',
  imports: [
    ConsumerPush,
    PhoneIntro,
    PlatformFeedback,
    RootNotices,
    RouterOutlet,
    TimeoutDialogComponent,
  ],
  templateUrl: './app.component.html',
  hostDirectives: [MultilingualDirective],
})
export class AppComponent {
  readonly modalComponent = viewChild('modalComponent', { read: ViewContainerRef });
  readonly state = inject(AppState);
  readonly timeouts = inject(TimeoutWatch);

  private readonly isPhone = inject(CommonService).isMobile();

  /**
   * A needed update hides the pages as well, but makes waits false, so the loader doesn't stay on
   * for it.
   */
  constructor() {
    effect(() => {
      const waits = !this.state.isPlatformIntialize() && !this.state.isNeedToUpdate();
      document.getElementById('mainloader')?.classList.toggle('kept', waits);
      Helpers.setLoading(waits);
    });
    // Comes before StartUp, so that a message sent during the start is already collected.
    this.awaitModal();
    inject(StartUp).start();
  }

  /** The dialog for messages is fetched for the first one, or at sign-in, while there is a connection. */
  private awaitModal(): void {
    const modalService = inject(ModalService);
    const missed: ModalMessage[] = [];
    const messages = modalService.getMessage().subscribe((message) => {
      missed.push(message);
      load();
    });
    const load = () => {
      events.unsubscribe('signIn', load);
      void import('@/ui/modal.component').then(({ ModalComponent }) => {
        // load can run more than once before the import is done, for two quick messages or a
        // message and a sign-in. The first to arrive closes the subscription, and the others stop
        // here, so one dialog is set up.
        if (messages.closed) return;
        messages.unsubscribe();
        modalService.initModal('modalComponent', ModalComponent, this);
        for (const message of missed) modalService.repeat(message);
      });
    };
    const events = inject(Events);
    // A phone has the dialog with it, and may lose its connection any time.
    if (this.isPhone) load();
    else events.subscribe('signIn', load);
  }
}
