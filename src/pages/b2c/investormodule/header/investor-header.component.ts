import {
  afterNextRender,
  Component,
  type ElementRef,
  inject,
  Injector,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PageLanguagesComponent, SignInLinkComponent } from '@/auth/door/door.exports';
import { BaseComponent } from '@/core/base';
import { OwnerComponent } from '@/core/domain/owner.component';
import { onEvent } from '@/core/events';
import { withOwnHeader } from '@/core/navigation/own-header';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { IconComponent } from '@/ui/icon.component';
import { closesOnBack } from '@/ui/layers';
import { comeToJoining, joiningComesNext } from '../joining/joining-place';
import { SearchFieldComponent } from '../search/search-field.component';
import { Categories, type Category } from './categories';
import { CategoryLinksComponent } from './category-links.component';

/**
 * Above every page that strangers may see: whose it is, the menu, and the search for learning paths.
 * `<app-investor-header [offersToJoin]="true" />`
 */
@Component({
  selector: 'app-investor-header',
  imports: [
    CategoryLinksComponent,
    IconButtonComponent,
    IconComponent,
    OwnerComponent,
    PageLanguagesComponent,
    RouterLink,
    SearchFieldComponent,
    SignInLinkComponent,
    TranslatePipe,
  ],
  templateUrl: './investor-header.component.html',
  styleUrl: './investor-header.component.css',
  // An iPad gives a tapped button no focus that it could lose.
  host: { '(document:pointerdown)': 'pressBeside($event)' },
})
export class InvestorHeaderComponent extends BaseComponent {
  private readonly injector = inject(Injector);
  protected readonly categories = inject(Categories);

  readonly offersToJoin = input(false);
  /** Off where the page has a search field of its own. */
  readonly searches = input(true);

  protected readonly searchOpen = signal(false);
  /** The category whose panel shows. */
  protected readonly opened = signal<Category | null>(null);

  private readonly menu = viewChild.required<ElementRef<HTMLElement>>('menu');
  private readonly field = viewChild(SearchFieldComponent);

  constructor() {
    super();
    withOwnHeader();
    void this.categories.load();
    closesOnBack(this.searchOpen, { close: () => this.hideSearchField() });
    closesOnBack(() => this.opened() !== null, { close: () => this.closePanel() });
    onEvent('serach:backbutton', () => this.hideSearchField());
  }

  protected displayResponsiveSearchField(): void {
    this.searchOpen.set(true);
    afterNextRender(() => this.field()?.focus(), { injector: this.injector });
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

  protected pressBeside({ target }: Event): void {
    if (!this.menu().nativeElement.contains(target as Node)) this.opened.set(null);
  }

  protected leave({ currentTarget, relatedTarget }: FocusEvent): void {
    if (!(currentTarget as Element).contains(relatedTarget as Element)) this.opened.set(null);
  }
}
