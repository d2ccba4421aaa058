/*
 * Shows the heading and crumbs of the trail that pages lay in BreadCrumbService, and passes clicks
 * on to TrailWalk and WayBack. Each announced trail runs through follow, which takes the heading
 * from the first entry and decides whether the bar and its arrow show. The service outlives the
 * bar, so the constructor hides the heading until a page announces itself.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import * as StoredKeys from '../session/stored-keys';
import { BreadCrumbService, type BreadcrumbEntry } from './breadcrumb-service';
import { TrailWalk } from './trail-walk';
import { WayBack } from './way-back';

/** The bar over a page: the module the learner is in, and the way from there to this page. */
@Component({
  selector: 'app-base-breadcrumbs',
  imports: [IconButtonComponent, ModuleIconComponent, TranslatePipe],
  templateUrl: './breadcrumbs.component.html',
  styleUrl: './breadcrumbs.component.css',
})
export class BreadcrumbsComponent {
  readonly title = signal('');
  readonly iconclass = signal('');
  readonly MSTeamspage = localStorage.getItem(StoredKeys.teamsPage) ?? '/index';
  readonly trail = computed(() => this.service.breadcrumbs);
  readonly hasWayBack = signal(false);
  readonly shown = computed(() => this.service.visible() && this.title() !== '');

  private readonly service = inject(BreadCrumbService);
  private readonly walk = inject(TrailWalk);
  private readonly wayBack = inject(WayBack);

  constructor() {
    this.service.visible.set(false);
    this.service
      .watchForBreadCrumb()
      .pipe(takeUntilDestroyed())
      .subscribe(({ breadCrumb }) => this.follow(breadCrumb));
    this.service
      .watchToRoot()
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.walk.goToRoot());
  }

  async goback(): Promise<void> {
    await this.wayBack.goBack();
  }

  gotoMain(): void {
    // Goes round by the service, so that a request from elsewhere ends in the same subscription
    // above.
    this.service.goToRoot();
  }

  async navigatePage(label: string): Promise<void> {
    await this.walk.goTo(label);
  }

  private follow(trail: BreadcrumbEntry[]): void {
    const [first] = trail;
    // An empty trail leaves the heading as it was.
    if (!first) return;
    this.title.set(first.title);
    this.service.rootmodule = this.walk.rootOf(first);
    // Entries below the module's page may come without an icon; the module's then stays.
    if (first.iconclass) this.iconclass.set(first.iconclass);
    // The module's own entry leaves the list once its title is taken. After Courses and then
    // Safety the list holds Safety alone, under the title that Safety brings along.
    if (first.isRoot) this.service.breadcrumbs = [];
    const fromOtherModule = localStorage.getItem(StoredKeys.cameFromModule) === 'true';
    this.service.visible.set(this.walk.isNeeded() && !fromOtherModule);
    // With another start page stored, the arrow is not worked out and keeps its value.
    if (this.MSTeamspage !== '/index') return;
    void this.wayBack.isOpen().then((isOpen) => this.hasWayBack.set(isOpen));
  }
}
