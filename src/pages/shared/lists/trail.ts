import { inject } from '@angular/core';
import { BreadCrumbService, EncryptedStorage } from '@/appservices';
import type { TopicRecord } from '@/core/learning/courses/course-record';

/** Where the trail of an area begins. */
export interface TrailStart {
  /** What the area is called: a translation key. */
  title: string;
  /** The area's part of the address, such as "assess". */
  path: string;
  /** The page to begin at, when that is not the area's own address. */
  entry?: string;
}

export interface TrailPage {
  label: string;
  /** Its part of the page's address. */
  url: string;
}

/** The way to a page of an area, as the breadcrumb bar shows it. Made where `inject` works. */
export class AreaTrail {
  private readonly breadcrumbs = inject(BreadCrumbService);
  private readonly storage = inject(EncryptedStorage);

  constructor(private readonly start: TrailStart) {}

  /** The area's entry page, or the catalogue's. */
  showRoot(): void {
    const { title, path, entry, icon } = this.here();
    this.breadcrumbs.add(title, entry, title, path, icon, true, true);
  }

  /** Lays the whole way anew, since the learner may have come from anywhere. */
  show(topics: readonly TopicRecord[], ...pages: TrailPage[]): void {
    const { title, path } = this.here();
    const way = [
      ...topics.map(({ Topic_Name, Topic_ID }) => ({
        label: Topic_Name,
        url: `/${path}/subtopic/${this.storage.encrypt(String(Topic_ID))}`,
      })),
      ...pages,
    ];
    this.breadcrumbs.breadcrumbs = [];
    for (const { label, url } of way) this.breadcrumbs.add(label, url, title, path, '');
  }

  /** To the page of something that lies in a topic. `list` is that of the topic in the page's address. */
  showPage(
    way: readonly TopicRecord[],
    list: { topicId: unknown; url: string },
    page: TrailPage,
  ): void {
    const topic = way.at(-1);
    // A learning path can have put something of another topic in the place of the page's own.
    if (!topic || String(topic.Topic_ID) !== String(list.topicId)) return this.show(way, page);
    this.show(way.slice(0, -1), { label: topic.Topic_Name, url: list.url }, page);
  }

  private here() {
    const { title, path, entry = `/${path}` } = this.start;
    const catalogue = `catalogue/${path}`;
    return location.href.includes(catalogue)
      ? { title: 'CATALOGUE', path: catalogue, entry: catalogue, icon: 'breadCrumb_catalogue' }
      : { title, path, entry, icon: `breadCrumb_${path}` };
  }
}
