import { Injectable } from '@angular/core';
import { AreaTrail } from '@/pages/shared/lists/lists.module';

/** The way to a course page, as the breadcrumb bar shows it. */
@Injectable()
export class CourseTrail extends AreaTrail {
  constructor() {
    super({ title: 'ELEARN', path: 'elearn', entry: '/elearn/subtopic/' });
  }
}
