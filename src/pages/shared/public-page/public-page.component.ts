/*
 * Shows one public page, described by its route's data, in the layout that the organisation's
 * template asks for. Loading finds out the layout, whether there is a way back and, for people who
 * have signed in, lays the trail; then it fetches the text. The heading, the client firm's lines
 * and the frame are all computed from the layout, so they settle once it is known.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { type PageLayout, pageLayout } from '@/core/domain/domain-facts';
import { withOwnHeader } from '@/core/navigation/own-header';
import { onPageEnter } from '@/core/navigation/page-entry';
import { WayBack } from '@/core/navigation/way-back';
import { activityLog } from '@/logging/activity-log';
import { InvestorFooterComponent } from '@/pages/b2c/consumerservices/investor-footer.module';
import { InvestorHeaderComponent } from '@/pages/b2c/investormodule/investor-header.module';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NoticeComponent } from '@/ui/notice.component';
import { AboutClientComponent } from './about-client.component';
import { PublicText } from './public-text';
import type { PublicPage } from './public-pages';

/** What an organisation has to say to everybody: who it is, its terms, and how it treats people's data. */
@Component({
  selector: 'app-public-page',
  imports: [
    AboutClientComponent,
    IconButtonComponent,
    InvestorFooterComponent,
    InvestorHeaderComponent,
    MarkupComponent,
    NoticeComponent,
    TranslatePipe,
  ],
  host: { '[class.whole-page]': 'hasClientFrame()' },
  templateUrl: './public-page.component.html',
  styleUrl: './public-page.component.css',
})
export class PublicPageComponent extends BaseComponent {
  private readonly log = activityLog({});
  private readonly wayBack = inject(WayBack);
  private readonly route = inject(ActivatedRoute);
  private readonly switches = inject(Switches);
  private readonly texts = inject(PublicText);

  /**
   * The routes put it there, so the component only works on a route that carries a page in its
   * data.
   */
  protected readonly page = this.route.snapshot.data['page'] as PublicPage;
  /** Empty until the organisation is known. */
  protected readonly view = signal<PageLayout | ''>('');
  /** Whoever has signed in has the trail. */
  protected readonly hasWayBack = signal(false);
  /**
   * While the layout is unknown this is the general heading. With template5 the disclaimer takes
   * its client heading, and pages without one keep the general one.
   */
  protected readonly heading = computed(() => {
    const { clientHeading, heading } = this.page;
    return (this.view() === 'template5' && clientHeading) || heading;
  });
  protected readonly showsClientLines = computed(
    () => this.view() === 'template5' && this.page.name === 'aboutus',
  );
  /** Strangers see the client firm's pages like its other public ones, which stand in a frame of their own. */
  protected readonly hasClientFrame = computed(
    () =>
      this.view() === 'template5' &&
      !this.showsClientLines() &&
      !this.route.snapshot.data['isInside'] &&
      !location.pathname.startsWith('/b2cinvestor'),
  );
  /**
   * Stands below the fields that loading reads, since fields are set up in the order they are
   * written.
   */
  protected readonly text = onPageEnter({ key: this.page.key, view: this.page.view }, () =>
    this.load(),
  );

  constructor() {
    super();
    // Gets the signal and not its value, which is still false here because no layout is known yet.
    withOwnHeader(this.hasClientFrame);
  }

  /**
   * Only a page that names an activity for it logs the way back; going back happens either way.
   */
  protected gobackregister(): void {
    const { back } = this.page;
    if (back) this.log(back);
    void this.wayBack.goBack();
  }

  private async load(): Promise<string> {
    const layout = pageLayout(this.switches.value('ddlTemplates'));
    const isSignedIn = this._base._appSessionObject.isSignedIn();
    // The way back is only asked for when nobody has signed in.
    this.hasWayBack.set(!isSignedIn && (await this.wayBack.isOpen()));
    // Has to come before the trail and the last line: the heading and the choice of the client's
    // lines both read it, and would otherwise see an empty layout.
    this.view.set(layout);
    if (isSignedIn) this.layTrail();
    // The client firm's "about us" has its lines in a component, so no text is fetched for it.
    return this.showsClientLines() ? '' : this.texts.read(this.page, layout);
  }

  /** Regular organisations have some of the pages at addresses of other names. */
  private layTrail(): void {
    const segments = this.route.snapshot.pathFromRoot.flatMap(({ url }) => url.map(String));
    // "aboutus/lg" gives "aboutus". The name comes from the address and not from the page's data,
    // and at least one segment other than "lg" must be there.
    const path = segments.filter((segment) => segment !== 'lg').at(-1)!;
    this._base._breadCrumbService.begin({ path, title: this.heading(), sign: this.page.sign });
  }
}
