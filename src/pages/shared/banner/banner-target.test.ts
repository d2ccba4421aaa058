/*
 * Checks where a banner record leads, one table row per case. Each row gives only the fields that
 * matter to it; the helper fills in the rest, calls `bannerTarget` and flattens the result to one
 * text to compare.
 */
import { bannerTarget } from './banner-target';
import type { BannerRecord } from './slider-service';

const site = 'https://acme.test/lms';
const lead = (banner: Partial<BannerRecord>, domainUrl = site) => {
  // The cipher puts brackets around an id, so "(11)" in an expected place proves that this segment
  // went through it and that plain words such as "courses" did not.
  const target = bannerTarget({ bannerFilePath: '', ...banner }, domainUrl, (id) => `(${id})`);
  // Only the address or the page's segments are compared, not the target's name. A refusal and a
  // target that leads nowhere have neither, so their kind stands for them.
  if (target.kind === 'address') return target.address;
  return target.kind === 'page' ? target.page.join(' ') : target.kind;
};

it.each([
  [
    'an outside address',
    { bannerText: 'https://news.test/a', moduleURL: '/elearn' },
    'https://news.test/a',
  ],
  ['one without a scheme', { bannerText: 'www.news.test' }, 'https://www.news.test/'],
  ['one without "www" either', { bannerText: 'news.test/a' }, 'https://news.test/a'],
  ['a script', { bannerText: 'javascript:alert(1)' }, 'none'],
  ['a document', { Banner_DocumentPath: '..//docAttached/x.pdf' }, `${site}/docAttached/x.pdf`],
  ['one without a slash', { Banner_DocumentPath: '.evil.test/x.pdf' }, `${site}/.evil.test/x.pdf`],
  [
    'an address and a document',
    { bannerText: 'https://news.test/a', Banner_DocumentPath: '/x.pdf' },
    'https://news.test/a',
  ],
  ['a page', { moduleURL: '/elearn' }, '/elearn'],
  ['a course', { moduleURL: '/elearn/11/55' }, 'elearn courses (11) details (55)'],
  ['a test', { moduleURL: '/assess/11/88' }, 'assess assesslist (11) assessdetails (88)'],
  ['a class', { moduleURL: '/classroomtraining/7/42' }, 'classroomtraining agenda (42) (USER)'],
  ['a module that no page shows', { moduleURL: '/Forum' }, 'none'],
  ['an unknown module', { moduleURL: '/shop/1/2' }, 'none'],
  ['what the learner may not see', { moduleURL: 'Not Assigned' }, 'refused'],
  ['nothing', {}, 'none'],
])('leads to %s', (_, banner, place) => expect(lead(banner)).toBe(place));
