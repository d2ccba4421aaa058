import {
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { ModalService } from '@/appservices';
import { Helpers } from '@/core/helpers';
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
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [MultilingualDirective],
})
export class AppComponent {
  readonly modalComponent = viewChild('modalComponent', { read: ViewContainerRef });
  readonly state = inject(AppState);
  readonly timeouts = inject(TimeoutWatch);

  constructor() {
    effect(() => {
      Helpers.setLoading(!this.state.isPlatformIntialize() && !this.state.isNeedToUpdate());
    });
    const modalService = inject(ModalService);
    void import('@/ui/modal.component').then(({ ModalComponent }) =>
      modalService.initModal('modalComponent', ModalComponent, this),
    );
    inject(StartUp).start();
  }
}
