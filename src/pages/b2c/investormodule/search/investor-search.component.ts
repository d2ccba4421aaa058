/*
 * Searches the public learning paths for the word in the page's address and shows the results in
 * growing pieces. Each change of the query parameters puts the word into the shared searchkey and
 * starts found, whose rows are then cut to the number in drawn. The search field writes the same
 * searchkey, so the marking follows the typing while the results wait for the next navigation.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { SharedDirectivesModule } from '@/core/directives/shared-directives.module';
import { Latest } from '@/core/latest';
import { onPageEnter } from '@/core/navigation/page-entry';
import { LearningArtComponent } from '@/pages/shared/lists/lists.module';
import { ListEndDirective } from '@/ui/list-end.directive';
import { foundText } from '@/ui/markup/found-text';
import { NoticeComponent } from '@/ui/notice.component';
import { PublicCalls } from '@/pages/b2c/consumerservices/public-calls.exports';
import { PathLinkDirective } from '../joining/path-link.directive';
import { PublicReader } from '../public-reader';
import { WayHomeComponent } from '../way-home.component';

/** A long list is drawn piece by piece. */
const piece = 20;

/** The public learning paths that hold a word. */
@Component({
  selector: 'app-searchmodule',
  imports: [
    ListEndDirective,
    NoticeComponent,
    LearningArtComponent,
    PathLinkDirective,
    RouterLink,
    SharedDirectivesModule,
    TranslatePipe,
    WayHomeComponent,
  ],
  templateUrl: './investor-search.component.html',
  styleUrls: ['../home/offer-card.css', './investor-search.component.css'],
})
export class InvestorSearchComponent extends BaseComponent {
  private readonly reader = inject(PublicReader);
  protected readonly home = inject(PublicCalls);

  /** Always the same question, "what does the word find?": the former results stay until the new come. */
  protected readonly found = new Latest(() => this.reader.search(this.home.searchkey));
  /**
   * Falls back to 20 whenever new results arrive, yet can be raised by showMore in between. A
   * plain signal would keep the count of the former search.
   */
  private readonly drawn = linkedSignal({ source: this.found.value, computation: () => piece });
  /**
   * With 45 results the list shows 20, then 40, then 45, as slice stops at the end by itself.
   */
  protected readonly rows = computed(() =>
    (this.found.value() ?? []).slice(0, this.drawn()).map((path) => ({
      ...path,
      id: path.REF_LP_ID,
      name: path.LearningPath_Name,
    })),
  );

  protected readonly allPaths = [
    '/b2cinvestor/lplisting',
    this._base._encryptedStorage.encrypt('0'),
  ];

  constructor() {
    super();
    // Entering the page reads nothing here; the search is started by the address below.
    onPageEnter({ key: PageKeys.PG_B2C_USER_GLOBALSEARCH }, async () => undefined);
    // The parameters come once on subscribing and again on each change, so a new word searched
    // from this same page is found without a new component. takeUntilDestroyed gets no argument
    // and therefore must be called in the constructor.
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => {
        // Only a missing keyword keeps the word typed before. An empty one, as in "?keyword=", is
        // not null and replaces it.
        this.home.searchkey = query.get('keyword') ?? this.home.searchkey;
        // Must follow the line above, because found reads searchkey when it loads.
        void this.found.load();
      });
  }

  /** What is typed is marked at once, before anybody searches for it. */
  protected marked(text: string | null | undefined): string {
    return foundText(text, this.home.searchkey);
  }

  protected showMore(): void {
    // Stops the count once all rows are drawn: at 60 for 45 results, further calls change nothing.
    if (this.drawn() < (this.found.value()?.length ?? 0)) {
      this.drawn.update((count) => count + piece);
    }
  }
}
