import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  ViewEncapsulation,
  effect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { CommonService, MultiLingualService, Switches } from '@/appservices';
import { Events } from '@/core/events';
import { PageArrivalDirective } from '@/core/navigation/page-arrival.directive';
import { SideMenu } from '@/core/navigation/side-menu';
import { AsideNavComponent } from './aside-nav/aside-nav.component';
import { BetweenPages } from './between-pages';
import { FooterComponent } from './footer/footer.component';
import { HeaderNavComponent } from './header/header-nav.component';
import { ScrollTopComponent } from './scroll-top.component';
import { thumbnailHeight } from './thumbnail-height';

/** The frame that every signed-in page of the regular mode sits in. */
@Component({
  selector: 'app-theme',
  imports: [
    AsideNavComponent,
    FooterComponent,
    HeaderNavComponent,
    PageArrivalDirective,
    RouterOutlet,
    ScrollTopComponent,
    TranslatePipe,
  ],
  providers: [BetweenPages],
  templateUrl: './theme.component.html',
  styleUrl: './theme.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.sized]': 'thumbnails() !== null',
    '[style.--thumbnail-height]': 'thumbnails()',
  },
})
export class ThemeComponent {
  private readonly common = inject(CommonService);
  private readonly events = inject(Events);
  readonly menu = inject(SideMenu);
  private readonly switches = inject(Switches);

  private readonly page = viewChild.required<ElementRef<HTMLElement>>('page');
  readonly thumbnails = signal<string | null>(null);

  constructor() {
    void inject(MultiLingualService).initLanguage(inject(TranslateService));
    inject(BetweenPages).entered = (address) => this.enterPage(address);
    effect(() => {
      // Without a menu nobody can choose: the course list then shows what is assigned.
      if (!this.menu.isOffered()) localStorage.setItem('AssingedCourse', 'true');
    });
    void this.menu.start();
  }

  skip(event: Event): void {
    event.preventDefault();
    this.page().nativeElement.focus();
  }

  reload(): void {
    location.reload();
  }

  private enterPage(address: string): void {
    const has = (...parts: string[]) => parts.some((part) => address.includes(part));
    if (!has('usertrainerview', 'clearhistory')) localStorage.setItem('breadcrumUrlData', 'USER');
    if (!has('/info', 'clearhistory')) localStorage.removeItem('searchKey');
    if (this.common.isMobile()) this.events.publish('mobileappstatuscheck');
    void this.switches
      .value('txtTopicImageSize')
      .then((size) => this.thumbnails.set(thumbnailHeight(size)));
  }
}
