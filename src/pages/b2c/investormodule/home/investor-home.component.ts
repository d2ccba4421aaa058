import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import { onPageEnter } from '@/core/navigation/page-entry';
import { bannerTarget, SliderService } from '@/pages/shared/banner/banner.module';
import { PathArtComponent } from '@/pages/shared/paths/paths.module';
import { CarouselComponent } from '@/ui/carousel.component';
import { NoticeComponent } from '@/ui/notice.component';
import { Categories } from '../header/categories';
import { CategoryLinksComponent } from '../header/category-links.component';
import { InvestorHomeService } from '@/pages/b2c/consumerservices/consumer-services.module';
import { comeToJoining, joiningPlace } from '../joining/joining-place';
import { JoiningComponent } from '../joining/joining.component';
import { PathLinkDirective } from '../joining/path-link.directive';
import { PublicReader } from '../public-reader';
import { SearchFieldComponent } from '../search/search-field.component';
import { TestimonialComponent } from './testimonial.component';
import { topicsOf } from './topics';

/** Where strangers begin: a search, the topics, and one way to join. */
@Component({
  selector: 'app-investorlogin',
  imports: [
    CarouselComponent,
    CategoryLinksComponent,
    JoiningComponent,
    NoticeComponent,
    PathArtComponent,
    PathLinkDirective,
    RouterLink,
    SearchFieldComponent,
    TestimonialComponent,
    TranslatePipe,
  ],
  providers: [SliderService],
  templateUrl: './investor-home.component.html',
  styleUrl: './investor-home.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvestorLoginComponent extends BaseComponent {
  private readonly home = inject(InvestorHomeService);
  private readonly reader = inject(PublicReader);
  private readonly slider = inject(SliderService);
  private readonly categories = inject(Categories);
  protected readonly joiningPlace = joiningPlace;

  protected readonly paths = this.reader.paths;
  protected readonly topics = computed(() =>
    topicsOf(this.paths.value() ?? []).map((topic) => ({
      ...topic,
      link: this.listOf(topic.topicName),
    })),
  );
  protected readonly allPaths = this.listOf('0');

  protected readonly offers = computed(() =>
    (this.categories.tree() ?? []).filter(({ children }) => children.length > 0),
  );

  // None of these is missed when it doesn't come.
  private readonly viewed = new Latest(() => this.reader.mostViewed());
  private readonly said = new Latest(() => this.reader.testimonials());
  private readonly news = new Latest(() => firstValueFrom(this.slider.ownBanners()));

  protected readonly mostViewed = computed(() =>
    (this.viewed.value() ?? []).toSorted((one, other) => one.name.localeCompare(other.name)),
  );
  protected readonly testimonials = computed(() =>
    (this.said.value() ?? []).filter(({ Description }) => Description),
  );
  protected readonly banners = computed(() => {
    const { domainProtoCol, domainUrl } = this._base._commonService;
    return (this.news.value() ?? []).map((banner) => {
      const target = bannerTarget(banner, domainUrl, (id) =>
        this._base._encryptedStorage.encrypt(id),
      );
      // The app's own pages are for people who are signed in.
      return {
        picture: domainProtoCol + banner.bannerFilePath,
        outside: target.kind === 'address' ? target : null,
      };
    });
  });

  constructor() {
    super();
    onPageEnter({ key: PageKeys.PG_B2C_USER_HOME }, async () => {
      await Promise.all([this.paths, this.viewed, this.said, this.news].map((one) => one.load()));
    });
    afterNextRender(() => comeToJoining());
  }

  protected forgetSearch(): void {
    this.home.searchkey = '';
  }

  private listOf(topicName: string): string[] {
    return ['/b2cinvestor/lplisting', this._base._encryptedStorage.encrypt(topicName)];
  }
}
