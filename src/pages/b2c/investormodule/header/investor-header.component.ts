import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  Injector,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { OwnerComponent } from '@/core/domain/owner.component';
import { Events } from '@/core/events';
import { IconComponent } from '@/ui/icon.component';
import { InvestorHomeService } from '../investor-home-service';
import { comeToJoining, joiningComesNext } from '../joining-place';
import { Categories, type Category } from './categories';
import { CategoryLinksComponent } from './category-links.component';

/**
 * Above every page that strangers may see: whose it is, the menu, and the search for learning paths.
 * `<app-investor-header [offersToJoin]="true" />`
 */
@Component({
  selector: 'app-investor-header',
  imports: [CategoryLinksComponent, IconComponent, OwnerComponent, RouterLink, TranslatePipe],
  templateUrl: './investor-header.component.html',
  styleUrl: './investor-header.component.css',
  host: { '(keydown.escape)': 'closePanel()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvestorHeaderComponent extends BaseComponent {
  private readonly home = inject(InvestorHomeService);
  private readonly injector = inject(Injector);
  protected readonly categories = inject(Categories);

  /** What the empty search field says: a translation key. */
  readonly placeholder = input('SEARCH');
  readonly offersToJoin = input(false);
  /** The page shows by itself what a word finds; else the search page opens. */
  readonly searchesHere = input(false);
  readonly searched = output();
  /** What stands in the search field. It goes along to the next public page. */
  readonly text = model(this.home.searchkey);

  protected readonly searchOpen = signal(false);
  /** The category whose panel shows. */
  protected readonly opened = signal<Category | null>(null);

  private readonly menu = viewChild.required<ElementRef<HTMLElement>>('menu');
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  constructor() {
    super();
    void this.categories.load();
    const events = inject(Events);
    const close = () => this.searchOpen.set(false);
    events.subscribe('serach:backbutton', close);
    inject(DestroyRef).onDestroy(() => events.unsubscribe('serach:backbutton', close));
  }

  protected type(text: string): void {
    this.home.searchkey = text;
    this.text.set(text);
  }

  protected search(): void {
    if (this.searchesHere()) this.searched.emit();
    else if (this.text().trim()) this._base._navigation.navigate(['/b2cinvestor/searchlp']);
  }

  protected displayResponsiveSearchField(): void {
    this.searchOpen.set(true);
    afterNextRender(() => this.field().nativeElement.focus(), { injector: this.injector });
  }

  protected hideSearchField(): void {
    this.searchOpen.set(false);
  }

  protected navigateToJFF(): void {
    joiningComesNext();
    if (!comeToJoining()) this._base._navigation.navigate(['/b2cinvestor']);
  }

  // A mouse opens a panel by resting on its category; keys and fingers press it.

  protected rest(category: Category | null, { pointerType }: PointerEvent): void {
    if (pointerType === 'mouse') this.opened.set(category);
  }

  protected press(category: Category, event: Event): void {
    const byMouse = (event as PointerEvent).pointerType === 'mouse';
    this.opened.update((opened) => (opened === category && !byMouse ? null : category));
  }

  /** The focus goes from the panel to the button that has opened it. */
  protected closePanel(): void {
    if (!this.opened()) return;
    this.menu().nativeElement.querySelector<HTMLElement>('[aria-expanded=true]')?.focus();
    this.opened.set(null);
  }

  protected leave({ currentTarget, relatedTarget }: FocusEvent): void {
    if (!(currentTarget as Element).contains(relatedTarget as Element)) this.opened.set(null);
  }
}
