import { Injectable } from '@angular/core';
import { AreaTrail } from '@/pages/shared/lists/lists.module';

/** The way to an assessment's page, as the breadcrumb bar shows it. */
@Injectable()
export class AssessTrail extends AreaTrail {
  constructor() {
    super({ title: 'ASSESS', path: 'assess' });
  }
}
