/*
 * Draws the header for visitors and reports its clicks. The template takes its pictures from two
 * computed values over the same logo fields of the common service: one decides whether the owner's
 * own mark appears, the other lists the partners' logos that stand beside it. The logo, the about
 * button and the sign-in button all end in one method, which publishes an event and then
 * navigates. The logo and the sign-in button lead to the same page, so listeners can't tell them
 * apart by what is published.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageLanguagesComponent } from '@/auth/door/door.exports';
import { BaseComponent } from '@/core/base';
import { OwnerComponent } from '@/core/domain/owner.component';
import { Events } from '@/core/events';
import { webAddress } from '@/core/navigation/web-address';

/** The top of the portal for people who haven't signed in: whose it is, and the way in. */
@Component({
  selector: 'app-visitor-header',
  imports: [OwnerComponent, PageLanguagesComponent, TranslatePipe],
  template: `
    <header>
      <button
        type="button"
        class="home"
        [attr.aria-label]="'HOME' | translate"
        (click)="open('b2chome')"
      >
        @if (showsOwner()) {
          <app-owner />
        }
        @for (logo of partnerLogos(); track logo) {
          <img #image alt="" [src]="logo" (error)="image.hidden = true" />
        }
      </button>
      <app-page-languages />
      <button type="button" class="btn plain" (click)="open('b2caboutus')">
        {{ 'ABOUTUS' | translate }}
      </button>
      <button type="button" class="btn main" (click)="open('b2chome')">
        {{ 'SIGNIN' | translate }}
      </button>
    </header>
  `,
  styles: `
    :host {
      display: contents;
    }
    header {
      grid-area: head;
      position: sticky;
      inset-block-start: 0;
      z-index: 50;
      display: flex;
      align-items: center;
      gap: var(--gap-s);
      min-height: var(--head);
      padding-inline: var(--gap);
      padding-block-start: env(safe-area-inset-top);
      border-block-end: 1px solid var(--line);
      background: var(--card);
    }
    .home {
      display: flex;
      align-items: center;
      min-width: 0;
      min-height: var(--touch);
      margin-inline-end: auto;
      padding: 0 6px;
      border: 0;
      background: none;
    }
    /* Several logos share a phone's width. */
    app-owner,
    .home img {
      min-width: 0;
    }
    .home img {
      height: 36px;
      max-width: 200px;
      object-fit: contain;
    }
    app-owner + img,
    img + img {
      margin-inline-start: var(--gap-s);
      padding-inline-start: var(--gap-s);
      border-inline-start: 1px solid var(--line);
    }
    .btn {
      flex: none;
    }
    /* The footer leads there, too. */
    @media (max-width: 480px) {
      .plain {
        display: none;
      }
      /* A long word for it takes a second line, and leaves the logo its room. */
      .main {
        flex: 0 9 auto;
        padding-inline: 14px;
        line-height: 1.2;
      }
      .home {
        flex: 1 1 110px;
      }
      /* Beside a partner's logo there is no room for the languages. */
      header:has(.home > img) {
        flex-wrap: wrap;
        padding-block: calc(6px + env(safe-area-inset-top)) 6px;
      }
      .home:has(> img) {
        flex: 1 1 0;
      }
      header:has(.home > img) app-page-languages {
        order: 1;
        flex: 0 0 100%;
        text-align: end;
      }
    }
  `,
})
export class VisitorHeaderComponent extends BaseComponent {
  private readonly events = inject(Events);

  /** Of the partner who sent somebody here, and of the one whose coupon they came with. */
  protected readonly partnerLogos = computed(() => {
    const common = this._base._commonService;
    // Both lists go through the same conversion, so that a partner's logo and an own one are
    // compared in the same form.
    const logos = [common.brProjectLogoForTp, common.brProjectLogoForCoupon].map(webAddress);
    // The organisation is a partner of its own to its employees.
    const own = [common.brTopLeftLogo, common.brProjectLogo].map(webAddress);
    // The set drops a logo that partner and coupon share, which also keeps the template's track
    // keys unique. Empty addresses go, and so do the organisation's own: with partner "a", coupon
    // "a" and own "b", one "a" is left; with partner "b" nothing is.
    return [...new Set(logos)].filter((logo) => logo && !own.includes(logo));
  });
  /** Organisations may leave a page to their partner's logo alone. */
  protected readonly showsOwner = computed(() => {
    // False in one case alone: there is no project logo, but there is one of the referring
    // partner. With neither, the owner still shows. The coupon's logo has no say in it.
    const { brProjectLogo, brProjectLogoForTp } = this._base._commonService;
    return !!brProjectLogo || !brProjectLogoForTp;
  });

  /**
   * The parameter's type limits the template to these two pages; the same word serves as the
   * event's content and as the route.
   */
  protected open(page: 'b2chome' | 'b2caboutus'): void {
    // Published before the navigation starts, so the event doesn't depend on how the navigation
    // ends.
    this.events.publish('visitorHeader', page);
    this._base._navigation.navigate([page]);
  }
}
