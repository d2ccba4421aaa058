import { inject } from '@angular/core';
import { BreadCrumbService, EncryptedStorage } from '@/appservices';
import type { NamedPage } from '@/core/navigation/breadcrumb-service';
import { pageNames } from '@/core/navigation/page-names';
import type { TopicRecord } from '@/core/learning/courses/course-record';

export interface TrailPage {
  label: string;
  /** Its part of the page's address. */
  url: string;
}

/** The way to a page of an area, as the breadcrumb bar shows it. Made where `inject` works. */
export class AreaTrail {
  private readonly breadcrumbs = inject(BreadCrumbService);
  private readonly storage = inject(EncryptedStorage);

  constructor(private readonly area: NamedPage) {}

  /** The area's entry page, or the catalogue's. */
  showRoot(): void {
    this.breadcrumbs.begin(this.here());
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

  private here(): NamedPage {
    const path = `catalogue/${this.area.path}`;
    return location.href.includes(path) ? { ...pageNames.catalogue, path } : this.area;
  }
}
