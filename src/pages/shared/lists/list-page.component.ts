import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  contentChild,
  Directive,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  TemplateRef,
  viewChildren,
} from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { PageData } from '@/core/navigation/page-entry';
import { ListEndDirective } from '@/ui/list-end.directive';
import { NoticeComponent, type NoticeKind, type NoticeTexts } from '@/ui/notice.component';
import { FilterBarComponent } from './filter-bar.component';
import { LeftRows } from './left-rows';
import type { ListView } from './list-view';

/** How each row of a list page looks: `<ng-template [appRows]="list.shown()" [idOf]="idOf" let-path>` */
@Directive({ selector: 'ng-template[appRows]' })
export class RowsDirective<R> {
  readonly appRows = input.required<readonly R[]>();
  /** Tells a row from the others, also when it comes anew from the server. */
  readonly idOf = input.required<(row: R) => unknown>();
  readonly template = inject<TemplateRef<{ $implicit: R }>>(TemplateRef);

  static ngTemplateContextGuard<R>(
    directive: RowsDirective<R>,
    context: unknown,
  ): context is { $implicit: R } {
    return !!directive && !!context;
  }
}

/** A long list is drawn piece by piece. */
const piece = 24;

/**
 * A page that is a list: heading, filters with their counts, the rows or why there are none, and the
 * page below it, from which the learner comes back to the row that they left.
 */
@Component({
  selector: 'app-list-page',
  imports: [
    FilterBarComponent,
    ListEndDirective,
    NgTemplateOutlet,
    NoticeComponent,
    RouterOutlet,
    TranslatePipe,
  ],
  templateUrl: './list-page.component.html',
  styleUrl: './list-page.component.css',
})
export class ListPageComponent<T> {
  /** This and the introduction are translation keys or finished texts. */
  readonly heading = input.required<string>();
  readonly intro = input<string | null>();
  /** What `onPageEnter` gave the page. */
  readonly data = input.required<Pick<PageData<unknown>, 'waiting' | 'failed' | 'again'>>();
  readonly list = input.required<ListView<T>>();
  /** What the area says when there is nothing to show, in place of the usual words. */
  readonly notices = input<Partial<Record<NoticeKind, NoticeTexts>>>({});
  /** The learner asks for the newest list, which then loads. */
  readonly refresh = output();

  protected readonly rows = contentChild.required<RowsDirective<unknown>>(RowsDirective);
  /** New choices begin with the first piece. */
  private readonly drawn = linkedSignal({
    source: () => this.list().choices(),
    computation: () => piece,
  });
  protected readonly cards = computed(() => this.rows().appRows().slice(0, this.drawn()));
  /** A page below this one is open in its place. */
  protected readonly isCovered = signal(false);

  /** What stands in the list's place; null when it has rows. */
  protected readonly notice = computed((): NoticeKind | null => {
    if (this.rows().appRows().length > 0) return null;
    if (this.list().all().length > 0) return 'no match';
    if (this.data().failed()) return 'failed';
    return this.data().waiting() ? 'waiting' : 'empty';
  });

  private readonly left = inject(LeftRows);
  private readonly cells = viewChildren<ElementRef<HTMLElement>>('cell');

  constructor() {
    // Before the link acts: a page that has been loaded opens before its click has come up to here.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener(
      'click',
      ({ target }) => this.press(target as Node),
      { capture: true },
    );
    // The row may still have to come, or to be drawn.
    afterRenderEffect({ read: () => this.comeBack() });
  }

  private comeBack(): void {
    const row = this.left.backTo();
    // Nothing that is still hidden can take the focus.
    if (!row || this.isCovered()) return;
    const { appRows, idOf } = this.rows();
    const at = appRows().findIndex((one) => idOf()(one) === row.id);
    if (at >= this.drawn()) this.drawn.set(at + piece);
    const cell = this.cells()[at]?.nativeElement;
    if (!cell) return;
    this.left.backTo.set(null);
    window.scrollTo({ top: row.scrollY, behavior: 'instant' });
    cell.querySelector<HTMLElement>('a, button')?.focus({ preventScroll: true });
    cell.scrollIntoView({ block: 'nearest', behavior: 'instant' });
  }

  private press(target: Node): void {
    const at = this.cells().findIndex(({ nativeElement }) => nativeElement.contains(target));
    if (at < 0) return;
    this.left.press({ id: this.rows().idOf()(this.cards()[at]), scrollY });
  }

  protected showMore(): void {
    if (this.drawn() < this.rows().appRows().length) this.drawn.update((count) => count + piece);
  }

  protected renew(): void {
    this.refresh.emit();
    void this.data().again();
  }

  protected help(): void {
    if (this.notice() === 'no match') this.list().reset();
    else this.renew();
  }
}
