import { inject, Injectable } from '@angular/core';
import { BreadCrumbService, EncryptedStorage } from '@/appservices';
import type { TopicRecord } from '@/core/learning/courses/course-record';
import { inCatalogue } from '@/core/learning/courses/elearn-requests';

interface Crumb {
  label: string;
  /** Its part of the page's address. */
  url: string;
}

/** The way to a course page, as the breadcrumb bar shows it. */
@Injectable()
export class CourseTrail {
  private readonly breadcrumbs = inject(BreadCrumbService);
  private readonly storage = inject(EncryptedStorage);

  showRoot(): void {
    const [title, module, icon] = this.module();
    const url = inCatalogue() ? module : '/elearn/subtopic/';
    this.breadcrumbs.add(title, url, title, module, icon, true, true);
  }

  /** Lays the whole way anew, since the learner may have come from anywhere. */
  show(topics: TopicRecord[], ...pages: Crumb[]): void {
    const [title, module] = this.module();
    const crumbs = [
      ...topics.map(({ Topic_Name, Topic_ID }) => ({
        label: Topic_Name,
        url: `/${module}/subtopic/${this.storage.encrypt(String(Topic_ID))}`,
      })),
      ...pages,
    ];
    this.breadcrumbs.breadcrumbs = [];
    for (const { label, url } of crumbs) this.breadcrumbs.add(label, url, title, module, '');
  }

  private module(): [title: string, path: string, icon: string] {
    return inCatalogue()
      ? ['CATALOGUE', 'catalogue/elearn', 'breadCrumb_catalogue']
      : ['ELEARN', 'elearn', 'breadCrumb_elearn'];
  }
}
