/*
 * A search box that keeps its text in a shared service and starts a search by navigating. Each
 * input event writes home.searchkey, and Enter or the button calls navigateToSearch, which puts
 * the word into the address of the results page. The field itself asks the server nothing; the
 * results page reads the word from the address.
 */
import { Component, type ElementRef, inject, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { PublicCalls } from '@/pages/b2c/consumerservices/public-calls.exports';

/**
 * Serves both as the target of the navigation and as the prefix that tells whether the results
 * page is open.
 */
const searchPage = '/b2cinvestor/searchlp';

/** Finds learning paths, from any public page. What is typed goes along to the next one. */
@Component({
  selector: 'app-search-field',
  imports: [IconButtonComponent, TranslatePipe],
  template: `
    <input
      #field
      type="search"
      autocomplete="off"
      enterkeyhint="search"
      [attr.aria-label]="'SEARCHANYCOURSE' | translate"
      [placeholder]="'SEARCHANYCOURSE' | translate"
      [value]="home.searchkey"
      (input)="home.searchkey = field.value"
      (keydown.enter)="navigateToSearch()"
    />
    <button
      appIcon="search"
      [attr.aria-label]="'SEARCH' | translate"
      (click)="navigateToSearch()"
    ></button>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      align-items: center;
      width: 100%;
    }
    input {
      flex: 1;
      min-width: 0;
      height: var(--search-height, 40px);
      padding-inline: 18px 48px;
      border: 1px solid #8b93a5;
      border-radius: 99px;
      background: var(--card);
      color: var(--ink);
      font: inherit;
    }
    input::placeholder {
      color: var(--ink-2);
      opacity: 1;
    }
    input:focus {
      border-color: var(--brand);
      border-radius: 99px;
      outline: none;
      box-shadow: var(--ring);
    }
    input::-webkit-search-cancel-button {
      display: none;
    }
    .icon {
      position: absolute;
      inset-inline-end: 2px;
    }
  `,
})
export class SearchFieldComponent {
  /**
   * Holds searchkey outside the component, so that another search field, or this one built anew,
   * starts with the same text.
   */
  protected readonly home = inject(PublicCalls);
  private readonly router = inject(Router);
  /**
   * A required query throws when it is read before the view exists, so focus can be called only
   * after the first rendering.
   */
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  focus(): void {
    this.field().nativeElement.focus();
  }

  /** The word stands in the address, so that a reload finds the same again. */
  protected navigateToSearch(): void {
    // An empty field elsewhere leads nowhere, so a stray Enter does not leave the page.
    const { searchkey } = this.home;
    // Where results stand already, an empty field finds everything.
    if (!searchkey && !this.router.url.startsWith(searchPage)) return;
    // An empty word is still written as "keyword=", which the results page tells apart from a
    // missing one. The router encodes the word, so it is passed on as typed.
    void this.router.navigate([searchPage], { queryParams: { keyword: searchkey } });
  }
}
