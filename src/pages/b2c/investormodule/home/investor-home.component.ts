/*
 * Shows strangers the topics drawn from the public learning paths, with links into the listing
 * page, and a place to join. The paths are requested when the page is entered, and the topics are
 * computed anew whenever they change. After the first rendering the page also moves to the joining
 * part, if another page has asked for that through localStorage.
 */
import { afterNextRender, Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { LearningArtComponent } from '@/pages/shared/lists/lists.module';
import { NoticeComponent } from '@/ui/notice.component';
import { PublicCalls } from '@/pages/b2c/consumerservices/public-calls.exports';
import { comeToJoining, joiningPlace } from '../joining/joining-place';
import { JoiningComponent } from '../joining/joining.component';
import { PublicReader } from '../public-reader';
import { SearchFieldComponent } from '../search/search-field.component';
import { FurtherOffersComponent } from './further-offers.component';
import { topicsOf } from './topics';

/** Where strangers begin: a search, the topics, and one way to join. */
@Component({
  selector: 'app-investorlogin',
  imports: [
    FurtherOffersComponent,
    JoiningComponent,
    NoticeComponent,
    LearningArtComponent,
    RouterLink,
    SearchFieldComponent,
    TranslatePipe,
  ],
  templateUrl: './investor-home.component.html',
  styleUrls: ['./offer-card.css', './investor-home.component.css'],
})
export class InvestorLoginComponent extends BaseComponent {
  private readonly home = inject(PublicCalls);
  private readonly reader = inject(PublicReader);
  protected readonly joiningPlace = joiningPlace;

  protected readonly paths = this.reader.paths;
  protected readonly topics = computed(() =>
    topicsOf(this.paths.value() ?? []).map((topic) => ({
      ...topic,
      link: this.listOf(topic.topicName),
    })),
  );
  /**
   * The listing page reads '0' as no chosen topic, so this link leads to all paths.
   */
  protected readonly allPaths = this.listOf('0');

  constructor() {
    super();
    onPageEnter({ key: PageKeys.PG_B2C_USER_HOME }, () => this.reader.loadPaths());
    // comeToJoining looks its target up by id in the document, so it has to wait until the
    // template is rendered. It does nothing when no place was asked for.
    afterNextRender(() => comeToJoining());
  }

  protected forgetSearch(): void {
    this.home.searchkey = '';
  }

  /**
   * The listing page decrypts this segment again in topicIn, so both ends must use the same
   * storage.
   */
  private listOf(topicName: string): string[] {
    return ['/b2cinvestor/lplisting', this._base._encryptedStorage.encrypt(topicName)];
  }
}
