/*
 * Listens to the words from the header's search field, asks the server for each and draws the
 * learning paths found, with the word marked in their texts. A word goes from the subscription to
 * `look`, which sets `searchKeyword` and loads `found`; the loader reads that signal, and `rows`
 * and `count` derive from its answer. The answer carries the word it was asked for, so rows and
 * marks belong together even while the next word loads. The last word also stands in local storage
 * until the page is left.
 */
import { Component, computed, DestroyRef, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { SharedDirectivesModule } from '@/core/directives/shared-directives.module';
import { Latest } from '@/core/latest';
import { LearningOpener } from '@/core/learning/learning-opener';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import { GlobalSearchWrapper } from '@/core/navigation/search';
import * as StoredKeys from '@/core/session/stored-keys';
import { activityLog } from '@/logging/activity-log';
import { ArtComponent } from '@/ui/art.component';
import { foundText, readable } from '@/ui/markup/found-text';
import { ListEndDirective } from '@/ui/list-end.directive';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { GlobalSearchService } from './global-search-service';
import { groupPaths, type LearningPathSearchEntry } from './search-rules';

/**
 * How many rows are drawn at first, and how many each call of `showMore` adds.
 */
const piece = 24;

/** The learning paths that hold a word, which the header's search field hands over. */
@Component({
  selector: 'app-globalsearch-component',
  imports: [
    ArtComponent,
    ListEndDirective,
    ModuleIconComponent,
    NoticeComponent,
    PageNameComponent,
    RouterLink,
    SharedDirectivesModule,
    TranslatePipe,
  ],
  templateUrl: './global-search.component.html',
  styleUrl: './global-search.component.css',
})
export class GlobalSearchComponent extends BaseComponent {
  private readonly recordVisit = activityLog({
    type: 'PAGEVISITED',
    section: 'GLOBALSEARCH',
    action: 'PAGEVISITED',
    message: 'GLOBALSEARCH',
    alert: 'GLOBALSEARCH',
    status: 'PAGEVISITED',
  });
  /**
   * Kept as a field because `look` asks after its wait whether the page is gone.
   */
  private readonly destroyed = inject(DestroyRef);
  private readonly opener = inject(LearningOpener);
  private readonly service = inject(GlobalSearchService);
  protected readonly searchKeyword = signal('');

  /** Always the same question, "what does the word find?": the former results stay until the new come. */
  protected readonly found = new Latest(() => this.search(this.searchKeyword()));
  protected readonly count = computed(() => this.found.value()?.lpSearchedData.length ?? 0);
  /** A long list is drawn piece by piece, each word's hits from the first piece on. */
  private readonly drawn = linkedSignal({
    // The word comes from the loaded answer and not from `searchKeyword`, so the former rows keep
    // their length while a new word is still being searched.
    source: () => this.found.value()?.searchKeyword,
    computation: () => piece,
  });
  protected readonly rows = computed(() => {
    // Before the first answer there is no value, and the defaults give an empty list.
    const { lpSearchedData = [], searchKeyword = '' } = this.found.value() ?? {};
    return lpSearchedData.slice(0, this.drawn()).map((path) => this.rowOf(path, searchKeyword));
  });

  constructor() {
    super();
    const wrapper = inject(GlobalSearchWrapper);
    // `takeUntilDestroyed` without an argument needs an injection context, so the subscription has
    // to be made in the constructor.
    wrapper
      .watchSearchString()
      .pipe(takeUntilDestroyed())
      .subscribe(({ text }) => void this.look(text));
    this.destroyed.onDestroy(() => {
      wrapper.unSubscribe();
      localStorage.setItem(StoredKeys.searchedWords, '');
    });
    onPageEnter(
      {
        key: PageKeys.PG_B2C_USER_GLOBALSEARCH,
        view: 'evt_vpv_tracking_globalsearch',
        name: pageNames.search,
      },
      async () => this.recordVisit({}),
    );
  }

  protected async look(text = this.searchKeyword()): Promise<void> {
    // Without a word or a signed-in user nothing is asked, and the former results stay.
    if (!text || !this._base._appSessionObject.isSignedIn()) return;
    // Has to come before `load`, since the loader takes the word from this signal and not from the
    // argument.
    this.searchKeyword.set(text);
    localStorage.setItem(StoredKeys.searchedWords, text);
    await this.found.load();
    // Whoever has gone on, to another word or page, has nothing to do with it.
    const isOver = this.searchKeyword() !== text || this.destroyed.destroyed;
    if (this.found.failed() && !isOver) {
      this._base._modalService.error('SEARCH_FAILED', true);
    }
  }

  protected showMore(): void {
    // With 60 paths the limit goes from 24 to 48 and 72; then 72 is no longer below 60 and it
    // stays. A limit beyond the end does no harm, because `slice` stops at the last path.
    if (this.drawn() < this.count()) this.drawn.update((count) => count + piece);
  }

  private async search(searchKeyword: string) {
    // The search waits until the app is initialized, which also yields the domain to search in.
    const domainId = await this._base._commonService.isAppInitialized();
    const answer = await firstValueFrom(
      this.service.getGlobalSearchResult(searchKeyword, String(domainId)),
    );
    // A null answer, or one without this list, counts as "nothing found" and not as a failure.
    const hits = answer?.LearningPathObjects ?? [];
    return { searchKeyword, lpSearchedData: groupPaths(hits, searchKeyword) };
  }

  /**
   * Shapes one path for the template. `StepInfo` names all steps, so `Fire,Water` becomes `Fire,
   * Water`, while `steps` holds only those in which the word was found.
   */
  private rowOf(path: LearningPathSearchEntry, word: string) {
    return {
      id: path.REF_LP_ID,
      link: ['..', ...this.opener.routeOfPath(path.REF_LP_ID)],
      picture: path.THUMBNAIL_URL,
      type: path.LearningPathType,
      name: foundText(path.LearningPath_Name, word),
      description: foundText(path.Description, word),
      all: path.StepInfo.split(',').join(', '),
      steps: path.StepData.map(({ Ref_Step_ID, StepDetails }) => {
        const { ModuleName, ModuleDescription } = StepDetails as Record<string, unknown>;
        // A description that reads as "-" stands for none and is drawn as an empty text.
        const text = readable(ModuleDescription);
        return {
          id: Ref_Step_ID,
          name: foundText(ModuleName, word),
          description: text === '-' ? '' : foundText(text, word),
        };
      }),
    };
  }
}
