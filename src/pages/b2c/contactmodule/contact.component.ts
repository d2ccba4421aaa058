/*
 * Shows the organisation's contact details as cards, one for each block that `contactDetails`
 * returns. The blocks are worked out by the function given to `onPageEnter`, and the template
 * reads them from `contact`. An empty list still counts as a value, so it leads to the notice that
 * there is no contact; without a value, the notice follows the state of `contact` itself. Links
 * are drawn only where `opens` allows them, and a click on one goes through `open`.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MultiTenancy } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { pageLayout } from '@/core/domain/domain-facts';
import { Switches } from '@/core/domain/switches';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import { Device } from '@/device/device';
import { PageKeys } from '@/logging/tables/page-keys';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NoticeComponent } from '@/ui/notice.component';
import { contactDetails } from './contact-details';

/** How to reach the people behind the organisation's courses. */
@Component({
  selector: 'app-index',
  imports: [MarkupComponent, NoticeComponent, PageNameComponent, TranslatePipe],
  template: `
    <section [id]="template" class="stack">
      <h1 appPageName="contact"></h1>
      @if (contact.value(); as blocks) {
        @for (block of blocks; track block.heading) {
          <div class="card stack">
            <h2>{{ block.heading | translate }}</h2>
            @if (block.markup; as markup) {
              <app-markup [text]="markup" />
            }
            @for (line of block.lines; track line.link) {
              <p>
                @if (line.label; as label) {
                  <span class="quiet">{{ label | translate }}</span>
                }
                @if (opens(line.link!)) {
                  <a [href]="line.link" (click)="open($event, line.link!)"
                    ><bdi>{{ line.text }}</bdi></a
                  >
                } @else {
                  <bdi>{{ line.text }}</bdi>
                }
                @if (line.note; as note) {
                  <b>{{ note }}</b>
                }
              </p>
            }
          </div>
        } @empty {
          <app-notice kind="empty" heading="NO_CONTACT" text="NO_CONTACT_TEXT" />
        }
      } @else {
        <app-notice [of]="contact" />
      }
    </section>
  `,
  styles: `
    section {
      max-width: 640px;
    }
    h2 {
      font-size: var(--text-m);
    }
    .card {
      padding: var(--gap);
      gap: var(--gap-s);
    }
    p {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--gap-s);
      align-items: baseline;
    }
    a {
      padding-block: 10px;
    }
  `,
})
export class ContactComponent extends BaseComponent {
  private readonly device = inject(Device);
  private readonly switches = inject(Switches);
  /**
   * Becomes the id of the section, so styles or scripts can tell the layouts apart by it.
   */
  protected readonly template = pageLayout(inject(MultiTenancy).currentDomainTemplate);
  /**
   * The settings are read when the function runs, not when the component is made. The blocks hold
   * translation keys as headings, which the template translates, so a change of language needs no
   * new blocks.
   */
  protected readonly contact = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_CONTACTUS,
      view: 'evt_vpv_tracking_contactus',
      name: pageNames.contact,
    },
    async () => contactDetails(this.switches),
  );

  /** Only Android's phones are called from here. */
  protected opens(link: string): boolean {
    // Mail and web links pass on every device. 'tel:+49 30 1234' is a link on Android and plain
    // text elsewhere, so the number can still be read.
    return !link.startsWith('tel:') || this.device.isAndroid;
  }

  protected open(event: Event, link: string): void {
    // Without this the browser would follow the `href` as well, besides the opening outside.
    event.preventDefault();
    this.device.windows.openOutside(link);
  }
}
