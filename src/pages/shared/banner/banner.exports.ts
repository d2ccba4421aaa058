/** Banners, for every home page. A page lists `SliderService` among its providers. */
export { SliderService, type BannerRecord } from './slider-service';
export { bannerTarget, type BannerTarget } from './banner-target';
export { BannersComponent } from './banners.component';
