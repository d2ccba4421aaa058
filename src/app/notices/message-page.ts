import { Component, computed, inject } from '@angular/core';
import {
  ActivatedRoute,
  type CanActivateFn,
  Router,
  RouterLink,
  type Routes,
} from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  EncryptedStorage,
  GlobalErrorHandler,
  MultiTenancy,
} from '@/appservices';
import { loginPage } from '@/core/navigation/start-page';
import { PageNoticeComponent } from './page-notice.component';

/** Says why there is nothing to see at an address, and leads back to the start. */
@Component({
  selector: 'app-message-page',
  imports: [PageNoticeComponent, RouterLink, TranslatePipe],
  template: `
    <app-page-notice
      class="mainScreen parent"
      [attr.role]="isWholePage ? 'main' : null"
      [heading]="message | translate"
    >
      {{ message + '_TEXT' | translate }}
      @if (message === 'PAGE_CATALOGUE') {
        <button noticeAction type="button" class="btn main" (click)="signIn()">
          {{ 'SIGNIN' | translate }}
        </button>
      } @else if (!isStart()) {
        <a noticeAction class="btn main" routerLink="/proxy">{{
          'GO_TO_START_PAGE' | translate
        }}</a>
      }
    </app-page-notice>
  `,
})
export class MessagePage {
  private readonly router = inject(Router);
  private readonly storage = inject(EncryptedStorage);
  readonly message = String(inject(ActivatedRoute).snapshot.data['message']);

  /** Where an organisation's coaching starts, no link leads on. */
  private readonly tenancy = inject(MultiTenancy);
  protected readonly isStart = computed(
    () => this.message === 'PAGE_COACHING' && this.tenancy.currentDomainModel === 'coaching',
  );

  /** In a page frame, the frame has the main region. */
  readonly isWholePage = document.querySelector('main') === null;

  constructor() {
    const common = inject(CommonService);
    // There is nothing more to load, whatever the page before expected.
    common.isContinueLoading = false;
    common.showMainUI(true);
  }

  /** Where nobody has to sign in, the sign-in page opens only for those who ask for it. */
  signIn(): void {
    this.storage.set(enAppSession.isLoginPage, true);
    void this.router.navigateByUrl(`/${loginPage}`);
  }
}

const messageRoutes = (message: string): Routes => [
  { path: '**', component: MessagePage, data: { message } },
];

/** Learners have courses of their own to see. */
const leadLearnersOn: CanActivateFn = () =>
  !inject(AppSessionObject).isSignedIn() || inject(Router).parseUrl('/proxy');

export const unavailableRoutes = messageRoutes('PAGE_NOT_AVAILABLE');
export const administrationRoutes: Routes = [
  // The open catalogue, where some organisations' visitors start.
  ...['listcatalogue', 'shoppingcart', 'cataloguedetails'].map((path) => ({
    path,
    canActivate: [leadLearnersOn],
    children: messageRoutes('PAGE_CATALOGUE'),
  })),
  ...messageRoutes('PAGE_ADMINISTRATION'),
];
export const coachingRoutes = messageRoutes('PAGE_COACHING');

/** An unknown address may be the name of a partner. */
function checkForPartner(): true {
  const typed = inject(Router).currentNavigation()?.initialUrl.toString() ?? '';
  inject(GlobalErrorHandler).checkForPartner(typed.split(/[?#]/)[0]!);
  return true;
}

export const notFoundRoutes: Routes = messageRoutes('PAGE_NOT_FOUND').map((route) => ({
  ...route,
  canActivate: [checkForPartner],
}));
