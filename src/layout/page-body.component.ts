import { Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { BreadcrumbsComponent } from '@/core/navigation/breadcrumbs.component';
import { inAdminArea } from '@/core/navigation/page-address';

/** What a feature's pages stand in: the way to the page, and the page. */
@Component({
  selector: 'app-page-body',
  imports: [BreadcrumbsComponent, RouterOutlet],
  template: `
    <div class="mainScreen bg_global" [class]="getIsAdmin()">
      <app-base-breadcrumbs />
      <router-outlet />
    </div>
  `,
})
export class PageBodyComponent {
  getIsAdmin(): string {
    return inAdminArea() ? 'admin_view' : 'user_view_wrapper';
  }
}
