/*
 * Gathers the extra content of the public home page from three separate requests and the category
 * tree. The constructor starts the requests without waiting for them, and the computed lists turn
 * whatever has arrived into what the template shows. Until a value is there, each list is simply
 * empty. The category tree is only read here; the header is what calls load on Categories.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import { bannerTarget, SliderService } from '@/pages/shared/banner/banner.exports';
import { LearningArtComponent } from '@/pages/shared/lists/lists.module';
import { ArtComponent } from '@/ui/art.component';
import { CarouselComponent } from '@/ui/carousel.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { Categories } from '../header/categories';
import { CategoryLinksComponent } from '../header/category-links.component';
import { PathLinkDirective } from '../joining/path-link.directive';
import { PublicReader } from '../public-reader';
import { TestimonialComponent } from './testimonial.component';

/** What else strangers may like: news, what others look at, and what they say. None of it is missed when it doesn't come. */
@Component({
  selector: 'app-further-offers',
  imports: [
    ArtComponent,
    CarouselComponent,
    CategoryLinksComponent,
    LearningArtComponent,
    ModuleIconComponent,
    PathLinkDirective,
    TestimonialComponent,
    TranslatePipe,
  ],
  providers: [SliderService],
  templateUrl: './further-offers.component.html',
  styleUrls: ['./offer-card.css', './further-offers.component.css'],
})
export class FurtherOffersComponent extends BaseComponent {
  private readonly categories = inject(Categories);
  private readonly reader = inject(PublicReader);
  private readonly slider = inject(SliderService);

  private readonly viewed = new Latest(() => this.reader.mostViewed());
  private readonly said = new Latest(() => this.reader.testimonials());
  private readonly news = new Latest(() => firstValueFrom(this.slider.ownBanners()));

  /**
   * Sorts a copy: toSorted leaves the array held by the Latest in the order it came, where sort
   * would change a signal's value in place.
   */
  protected readonly mostViewed = computed(() =>
    (this.viewed.value() ?? []).toSorted((one, other) => one.name.localeCompare(other.name)),
  );
  protected readonly testimonials = computed(() =>
    (this.said.value() ?? []).filter(({ Description }) => Description),
  );
  /**
   * Without domainUrl there are no banners, as their targets are worked out from it.
   */
  protected readonly banners = computed(() => {
    const { domainProtoCol, domainUrl } = this._base._commonService;
    if (!domainUrl) return [];
    // A banner whose target is not of kind 'address' stays in the list with its picture, but with
    // null for outside.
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

  /**
   * Categories without children are left out, so a tree of A with two children and B with none
   * offers A alone.
   */
  protected readonly offers = computed(() =>
    (this.categories.tree() ?? []).filter(({ children }) => children.length > 0),
  );

  constructor() {
    super();
    // Each load runs on its own, so a slow one does not hold up the other two.
    for (const data of [this.viewed, this.said, this.news]) void data.load();
  }
}
