import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { BreadcrumbsComponent } from '@/core/navigation/breadcrumbs.component';
import { MultiLingualService } from '@/core/language/multilingual-service';
import { inAdminArea } from '@/core/navigation/page-address';

/** What most features' pages stand in, in the regular mode too: the way to the page, and the page. */
@Component({
  selector: 'app-page-body-b2c',
  imports: [BreadcrumbsComponent, RouterOutlet],
  template: `
    <div class="global_container_area mainScreen bg_global" [class]="getIsAdmin()">
      <app-base-breadcrumbs />
      <router-outlet />
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class B2cPageBodyComponent {
  constructor() {
    void inject(MultiLingualService).initLanguage(inject(TranslateService));
  }

  getIsAdmin(): string {
    return inAdminArea() ? 'admin_view' : 'user_view_wrapper';
  }
}
