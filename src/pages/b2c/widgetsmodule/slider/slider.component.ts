import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { bannerTarget, SliderService } from '@/pages/shared/banner/banner.module';
import { CarouselComponent } from '@/ui/carousel.component';
import { widgetClass, widgetData } from '../widget-data';

/** The organisation's banners. Without any, nothing stands in their place. */
@Component({
  selector: 'app-widgets-slider-component',
  imports: [CarouselComponent, TranslatePipe],
  providers: [SliderService],
  template: `
    @if (slides().length) {
      <app-carousel
        [class]="rbtBanner()"
        [label]="'BANNERS' | translate"
        [slides]="slides()"
        [autoplay]="6000"
        [dots]="true"
      >
        <ng-template let-slide>
          @switch (slide.target.kind) {
            @case ('none') {
              <img [src]="slide.picture" alt="" />
            }
            @case ('address') {
              <a
                [href]="slide.target.address"
                target="_blank"
                rel="noopener"
                [attr.aria-label]="'BANNER_OPEN' | translate: slide.target"
              >
                <img [src]="slide.picture" alt="" />
              </a>
            }
            @default {
              <button
                type="button"
                [attr.aria-label]="'BANNER_OPEN' | translate: slide.target"
                (click)="open(slide.target)"
              >
                <img [src]="slide.picture" alt="" />
              </button>
            }
          }
        </ng-template>
      </app-carousel>
    }
  `,
  styles: `
    a,
    button {
      display: block;
      width: 100%;
      padding: 0;
      border: 0;
      background: none;
    }
    img {
      display: block;
      width: 100%;
      aspect-ratio: 4;
      border-radius: var(--radius);
      background: var(--line);
      object-fit: cover;
    }
    a:focus-visible,
    button:focus-visible {
      box-shadow: inset var(--ring);
      outline: 3px solid var(--brand);
      outline-offset: -3px;
      border-radius: var(--radius);
    }
    @media (width < 600px) {
      img {
        aspect-ratio: 2;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SliderComponent extends BaseComponent {
  private readonly service = inject(SliderService);
  private readonly translate = inject(TranslateService);
  protected readonly rbtBanner = widgetClass('rbtBanner');
  private readonly data = widgetData(() => this.service.ownBanners(), undefined, 0);

  protected readonly slides = computed(() => {
    const { _commonService, _encryptedStorage } = this._base;
    const { domainProtoCol, domainUrl } = _commonService;
    return (this.data.value() ?? []).map((banner) => ({
      picture: domainProtoCol + banner.bannerFilePath,
      target: bannerTarget(banner, domainUrl, (id) => _encryptedStorage.encrypt(id)),
    }));
  });

  constructor() {
    super();
    this._base._loggingService.savePageSession(PageKeys.PG_B2C_USER_HOME_SLIDER);
    void this.data.load();
  }

  protected open(target: ReturnType<typeof bannerTarget>): void {
    if (target.kind === 'page') this._base._navigation.navigate(target.page);
    if (target.kind === 'refused') {
      this._base._modalService.error(this.translate.instant('YOUARENOTAUTHORISED'));
    }
  }
}
