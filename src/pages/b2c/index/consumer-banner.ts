import type { BannerRecord } from '@/pages/shared/banner/banner.exports';

const documents = 'docAttached/';

/** The same page as other organisations' banners name it; empty when no page shows it. */
function pageOf(address: string): string {
  const [, module, first, second, third] = address.split('/');
  switch (module) {
    case 'elearn':
      return first && third ? `/elearn/${first}/${third}` : '/elearn';
    case 'assess':
      return first && second ? `/assess/${first}/${second}` : '/assess';
    case 'classroomtraining':
      return first ? `/classroomtraining/0/${first}` : '/classroomtraining';
    case 'library':
      return '/library';
    default:
      return '';
  }
}

/** Consumers' banners name their documents and pages in a way of their own. */
export function consumerBanner(banner: BannerRecord): BannerRecord {
  const { bannerText, moduleURL } = banner;
  const document = bannerText?.split(documents)[1];
  return {
    ...banner,
    ...(document && { bannerText: '', Banner_DocumentPath: `/${documents}${document}` }),
    moduleURL: pageOf(moduleURL ?? ''),
  };
}
