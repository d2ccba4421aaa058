import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { nameTab } from '../tab-title';
import { WayBack } from './way-back';

const voice = document.createElement('p');
voice.id = 'pageVoice';
voice.className = 'sr-only';
voice.setAttribute('aria-live', 'polite');

/** Has a screen reader say the text. It hears only what changes in an element that it knows. */
function readOut(text: string): void {
  voice.textContent = '';
  if (!voice.isConnected) document.body.append(voice);
  setTimeout(() => (voice.textContent = text), 100);
}

/**
 * Tells which page has come into this part of the frame: the browser's tab does, and people who use a
 * screen reader hear it. Where the
 * focus went with the last page, it goes on from the new one's heading; anywhere else it stays, and
 * the heading is read out.
 */
@Directive({ selector: '[appPageArrival]' })
export class PageArrivalDirective {
  private readonly place = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private said = '';
  /** In a frame that has only just opened, people begin at its top. */
  private isFirstPage = true;
  private pending?: ReturnType<typeof setTimeout>;

  constructor() {
    // From the first frame on, each page is remembered as one to go back to.
    inject(WayBack);
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (!(event instanceof NavigationStart)) return;
        this.said = '';
        nameTab({ own: '' });
        this.isFirstPage = false;
      });
    // A heading may come with the page's data, long after the navigation.
    const changes = new MutationObserver(() => {
      this.pending ??= setTimeout(() => this.look(), 300);
    });
    changes.observe(this.place, {
      attributeFilter: ['hidden', 'inert', 'style'],
      characterData: true,
      childList: true,
      subtree: true,
    });
    inject(DestroyRef).onDestroy(() => {
      nameTab({ page: '' });
      changes.disconnect();
      clearTimeout(this.pending);
    });
  }

  private look(): void {
    this.pending = undefined;
    const heading = [...this.place.querySelectorAll('h1')].findLast(
      (element) => element.getClientRects().length > 0 && !element.closest('[inert]'),
    );
    const text = heading?.textContent.trim();
    if (!heading || !text || text === this.said) return;
    this.said = text;
    nameTab({ page: text });
    if (this.isFirstPage || document.activeElement !== document.body) {
      readOut(text);
      return;
    }
    heading.tabIndex = -1;
    heading.focus({ preventScroll: true });
  }
}
