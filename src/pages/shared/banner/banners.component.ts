/*
 * Shows an organisation's banners as a carousel and lays a link or a button over the whole of each
 * picture that leads somewhere. The records come in through an input, and `slides` pairs each
 * one's picture with the target that `bannerTarget` works out. The template then goes by the
 * target's kind: an address becomes a plain link in a new tab, a page or a refusal becomes a
 * button that calls `open`, and a banner that leads nowhere stays a mere picture.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { ArtComponent } from '@/ui/art.component';
import { CarouselComponent } from '@/ui/carousel.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { bannerTarget } from './banner-target';
import type { BannerRecord } from './slider-service';

/** An organisation's banners, each of which may lead somewhere. Without any there is nothing. */
@Component({
  selector: 'app-banners',
  imports: [ArtComponent, CarouselComponent, ModuleIconComponent, TranslatePipe],
  template: `
    @if (slides().length) {
      <app-carousel
        [label]="'BANNERS' | translate"
        [slides]="slides()"
        [autoplay]="6000"
        [dots]="true"
      >
        <ng-template let-slide>
          <div>
            <app-art [picture]="slide.picture"><app-module-icon name="picture" /></app-art>
            @if (slide.target.kind === 'address') {
              <a
                [href]="slide.target.address"
                target="_blank"
                rel="noopener"
                [attr.aria-label]="'BANNER_OPEN' | translate: slide.target"
              ></a>
            } @else if (slide.target.kind !== 'none') {
              <button
                type="button"
                [attr.aria-label]="
                  'BANNER_OPEN'
                    | translate: { name: slide.target.name && (slide.target.name | translate) }
                "
                (click)="open(slide.target)"
              ></button>
            }
          </div>
        </ng-template>
      </app-carousel>
    }
  `,
  styles: `
    div {
      position: relative;
    }
    a,
    button {
      position: absolute;
      inset: 0;
      border: 0;
      background: none;
    }
    /* The whole picture, as high as its shape asks for. */
    app-art {
      --art-fit: contain;
      --art-height: 300px;
      min-height: 80px;
      border-radius: var(--radius);
    }
    a:focus-visible,
    button:focus-visible {
      box-shadow: inset var(--ring);
      outline: 3px solid var(--brand);
      outline-offset: -3px;
      border-radius: var(--radius);
    }
  `,
})
export class BannersComponent extends BaseComponent {
  readonly banners = input.required<readonly BannerRecord[]>();

  protected readonly slides = computed(() => {
    const { _commonService, _encryptedStorage } = this._base;
    const { domainProtoCol, domainUrl } = _commonService;
    // The answer may come before the page knows where the organisation's files lie.
    if (!domainUrl) return [];
    // The record's picture path has no scheme, so the protocol goes in front of it. Ids are
    // enciphered here, before anyone clicks: "/elearn/11/55" has four parts, so 11 and 55 go
    // through the cipher, and its name becomes "ELEARN", which the template translates for the
    // button's label.
    return this.banners().map((banner) => ({
      picture: domainProtoCol + banner.bannerFilePath,
      target: bannerTarget(banner, domainUrl, (id) => _encryptedStorage.encrypt(id)),
    }));
  });

  /**
   * Only the buttons call this, so the target is a page or a refusal; the browser itself follows
   * an outside address through its link. A refusal shows an error and navigates nowhere.
   */
  protected open(target: ReturnType<typeof bannerTarget>): void {
    if (target.kind === 'page') this._base._navigation.navigate(target.page);
    if (target.kind === 'refused') {
      this._base._modalService.error('YOUARENOTAUTHORISED');
    }
  }
}
