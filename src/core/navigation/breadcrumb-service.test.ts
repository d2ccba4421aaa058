/*
 * Drives the trail's service with a router that is nothing but an address, since the service reads
 * just its url. The lengths gathered from watchForBreadCrumb show when a change was announced and
 * how long the trail was then.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { BreadCrumbService } from './breadcrumb-service';

function at(url: string) {
  TestBed.configureTestingModule({ providers: [{ provide: Router, useValue: { url } }] });
  const service = TestBed.inject(BreadCrumbService);
  const changes: number[] = [];
  service.watchForBreadCrumb().subscribe(({ breadCrumb }) => changes.push(breadCrumb.length));
  return { service, changes };
}

describe('the trail', () => {
  it('starts anew at a module and grows below it, each label once', () => {
    const { service, changes } = at('/b2b/support/ticket%20list');
    service.add('Support', '/support', 'SUPPORT', 'support', 'breadCrumb_support', true, true);
    service.add('Tickets', '/support/ticket%20list/', 'SUPPORT', 'support', '');
    // The label differs from the one before in case alone, so no entry is added, yet the trail is
    // announced again: hence the second 2 below.
    service.add('TICKETS', '/support/ticket%20list', 'SUPPORT', 'support', '');
    expect(service.breadcrumbs.map(({ label, url }) => [label, url])).toEqual([
      ['Support', '/support'],
      ['Tickets', '/support/ticket list'],
    ]);
    expect(changes).toEqual([1, 2, 2]);
  });

  it('takes nothing from a page that the learner has left, except the reset', () => {
    const { service, changes } = at('/b2b/report');
    service.add('Report', '/report', 'REPORT', 'report', '', true, true);
    // The reset comes before the check of the address, so "/support" empties the trail although it
    // is refused, and nothing is announced.
    service.add('Support', '/support', 'SUPPORT', 'support', '', true, true);
    expect(service.breadcrumbs).toEqual([]);
    expect(changes).toEqual([1]);
  });
});
