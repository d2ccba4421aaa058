/*
 * Answers an address without a page, either by handing over to a page of the server, by going
 * home, or by showing a message with ways to get help. The constructor decides: it asks serverPage
 * first, then sends phones home, and otherwise reveals the content. Contact details follow once
 * the app is initialised, because they depend on the organisation's switches. The template hangs
 * on signals that start out empty, so each part appears when its value arrives.
 */
import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { _, TranslatePipe } from '@ngx-translate/core';
import { CommonService, Helpers, NavigationService, Switches } from '@/appservices';
import { pageLayout } from '@/core/domain/domain-facts';
import { clientFirm } from '@/environments/client-firm';
import { serverPage } from './server-page';

/**
 * The help lines here are the firm's fixed data; the component's signal of the same name holds
 * those that are shown.
 */
const { errorPageHosts, helpLines } = clientFirm;

/** Says that the consumers' portal has no page at an address, and leads home. */
@Component({
  selector: 'app-not-found-b2c',
  imports: [TranslatePipe],
  template: `
    @if (showContent()) {
      <section id="template5">
        <p class="code">
          404 <span>{{ 'ERRORMESSAGE' | translate }}</span>
        </p>
        <h1>{{ 'PAGE_NOT_FOUND' | translate }}</h1>
        <button type="button" class="btn main" (click)="redirectToHome()">
          {{ 'GO_TO_HOME_PAGE' | translate }}
        </button>
        @for (line of helpLines(); track line.label) {
          <p>
            {{ line.label | translate }}
            <a [href]="'tel:' + line.number">{{ line.number }}</a>
            <span class="quiet small">{{ line.hours }}</span>
          </p>
        }
        @if (mailbox(); as mailbox) {
          <p>
            {{ 'CONTACTUS' | translate }} <a [href]="'mailto:' + mailbox">{{ mailbox }}</a>
          </p>
        }
      </section>
      <section id="template6" class="quiet">
        <p>{{ 'SORRYWECANTSEEMTOFINDTHEPAGEYOUARELOOKINGFOR' | translate }}</p>
        <ul>
          <li>{{ 'MISSPELLINGURLENTERED' | translate }}</li>
          <li>{{ 'PAGEYOUARELOOKINGFORMAYNOLONGEREXISTS' | translate }}</li>
        </ul>
      </section>
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--gap-l);
      padding: clamp(24px, 8vh, 80px) var(--gap);
    }
    section {
      display: grid;
      justify-items: center;
      gap: var(--gap);
      text-align: center;
    }
    .code {
      color: var(--brand-strong);
      font-size: var(--text-l);
      font-weight: 750;
      letter-spacing: 0.08em;
    }
    a,
    .small {
      display: block;
    }
    ul {
      list-style: disc;
      padding-inline-start: 1.3em;
      text-align: start;
    }
  `,
  // In a page frame, the frame has the main region.
  host: { class: 'm-wrapper parent', '[attr.role]': 'isWholePage ? "main" : null' },
})
export class NotFoundb2cComponent {
  private readonly navigation = inject(NavigationService);

  /**
   * Looked up once, while the component is built. With a main element already in the document the
   * host gets no role, so that there aren't two main regions.
   */
  protected readonly isWholePage = document.querySelector('main') === null;
  protected readonly showContent = signal(false);
  /** The client firm's, in its own portal alone. */
  protected readonly helpLines = signal<{ label: string; number: string; hours: string }[]>([]);
  /**
   * Stays empty for template5, which gets telephone numbers instead; the template leaves out the
   * paragraph then.
   */
  protected readonly mailbox = signal('');

  constructor() {
    const common = inject(CommonService);
    const isPhone = common.isMobile();
    // The address as it was asked for, before redirects led to this component. Without a
    // navigation under way it is empty, and then only the host can lead to a server page.
    const asked = inject(Router).currentNavigation()?.initialUrl.toString() ?? '';
    const page = serverPage(asked, location.host, { isPhone, errorPageHosts });
    if (page) location.assign(page);
    // Phones never reach the line that reveals the content, so the template stays empty until the
    // home page replaces it.
    if (isPhone) {
      // Nobody has typed an address there.
      Helpers.setLoading(true);
      this.redirectToHome();
      return;
    }
    this.showContent.set(true);
    common.isContinueLoading = false;
    common.showMainUI(true);
    // Fetched here because inject works only while the constructor runs; in the callback of the
    // promise it would throw.
    const switches = inject(Switches);
    // On a first visit the organisation comes after the page.
    void common.isAppInitialized().then(() => this.offerHelp(switches));
  }

  /**
   * Fills one of two signals, by the layout: the mailbox for most, the help lines for template5.
   * It reads the switches, so it must wait for the initialisation.
   */
  private offerHelp(switches: Switches): void {
    if (pageLayout(switches.value('ddlTemplates')) !== 'template5') {
      this.mailbox.set(switches.value('txtEmailTo'));
      return;
    }
    // The marker function returns the key unchanged and lets tools that collect translation keys
    // find it. The spread adds the number and hours to each label.
    const lines = [
      { label: _('HELPLINE_INVESTORS'), ...helpLines.investors },
      { label: _('HELPLINE_DISTRIBUTORS'), ...helpLines.distributors },
    ];
    // A line without a number would give a telephone link that leads nowhere.
    this.helpLines.set(lines.filter(({ number }) => number));
  }

  protected redirectToHome(): void {
    this.navigation.navigate(['index']);
  }
}
