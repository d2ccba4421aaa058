import {
  Component,
  computed,
  effect,
  inject,
  Injectable,
  input,
  signal,
  untracked,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, GlobalErrorHandler } from '@/appservices';
import { tourState, WalkthroughService } from '@/core/learning/walkthrough-service';

/** The tours that are being read. One may be asked for in another place than where it is read. */
@Injectable({ providedIn: 'root' })
class OpenTours {
  readonly stages = signal<readonly string[]>([]);
}

/**
 * Tells learners who see a page for the first time what to do there, until they have read it:
 * `<app-tour stage="ElernHomeTutorialUser" heading="TOUR_TITLE" [steps]="['TOUR_TOPIC']" />`
 */
@Component({
  selector: 'app-tour',
  imports: [TranslatePipe],
  template: `
    @if (isShown() && shows()) {
      <section class="card" [attr.aria-label]="heading() | translate">
        <h2>{{ heading() | translate }}</h2>
        <ol>
          @for (step of steps(); track step) {
            <li>{{ step | translate }}</li>
          }
        </ol>
        <button type="button" class="btn" (click)="updateUserWalkthrough()">
          {{ 'TOUR_DONE' | translate }}
        </button>
      </section>
    }
  `,
  styles: `
    /* Without a tour there is no gap for it. */
    :host(:empty) {
      display: none;
    }
    section {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: 4px var(--gap);
      align-items: center;
      padding: 20px var(--gap-l);
      border-color: transparent;
      background: var(--brand-soft);
    }
    ol {
      list-style: decimal;
      padding-inline-start: 1.3em;
    }
    button {
      grid-area: 1 / 2 / 3;
    }
    @media (max-width: 639px) {
      section {
        grid-template-columns: minmax(0, 1fr);
      }
      button {
        grid-area: auto;
        margin-block-start: 8px;
      }
    }
  `,
})
export class TourComponent {
  /** Under which name the server keeps whether the learner has read it. */
  readonly stage = input.required<string>();
  /** Translation keys, as are the steps. */
  readonly heading = input.required<string>();
  readonly steps = input.required<readonly string[]>();
  /** How the error log knows the page that shows the tour. */
  readonly page = input.required<readonly [module: string, page: string]>();

  /** Off where the tour is asked for, but read in another place. */
  readonly shows = input(true);
  /** Until then it opens for those alone who ask for it. */
  readonly greets = input(true);

  private readonly errors = inject(GlobalErrorHandler);
  private readonly session = inject(AppSessionObject);
  private readonly service = inject(WalkthroughService);
  private readonly platform = inject(CommonService).isMobile() ? 'MOB' : 'WEB';
  private readonly open = inject(OpenTours);
  protected readonly isShown = computed(() => this.open.stages().includes(this.stage()));
  private readonly isKnown = signal(false);
  /** There is nothing to read here, or nothing more. */
  readonly isOver = computed(() => this.isKnown() && !this.isShown());
  /** Then it counts no more what the server said before. */
  private isAskedFor = false;

  constructor() {
    const greeting = effect(() => {
      if (!this.greets()) return;
      greeting.destroy();
      untracked(() => this.walkthrough())
        .catch((error: unknown) => this.log(error, 'walkthrough'))
        .finally(() => this.isKnown.set(true));
    });
  }

  /** For learners who want to read it again; gives false when the server doesn't let them. */
  async restart(): Promise<boolean> {
    const isOpen =
      this.isShown() ||
      (await this.save(false).catch((error: unknown) =>
        this.log(error, 'updateWalkthroughStatus'),
      )) === 'Success';
    this.isAskedFor ||= isOpen;
    this.show(isOpen);
    return isOpen;
  }

  protected async updateUserWalkthrough(): Promise<void> {
    this.show(false);
    await this.save(true).catch((error: unknown) => this.log(error, 'updateUserWalkthrough'));
  }

  private async walkthrough(): Promise<void> {
    // They have signed out while the page was loading.
    if (!this.session.isSignedIn()) return;
    const { domainId, userId } = this.session;
    const look = async () => {
      const status = this.service.walkthroughStatus(domainId, userId, this.stage());
      return tourState((await firstValueFrom(status)) ?? [], this.stage(), this.platform);
    };
    let state = await look();
    if (state === 'unknown') {
      await this.save(false);
      state = await look();
    }
    if (!this.isAskedFor) this.show(state === 'start');
  }

  private save(isDone: boolean): Promise<string> {
    const { domainId, userId } = this.session;
    return firstValueFrom(
      this.service.updateWalkthroughStatus(userId, domainId, this.stage(), isDone, this.platform),
    );
  }

  private log(error: unknown, method: string): void {
    this.errors.logError(error, ...this.page(), method);
  }

  private show(isShown: boolean): void {
    const others = this.open.stages().filter((stage) => stage !== this.stage());
    this.open.stages.set(isShown ? [...others, this.stage()] : others);
  }
}
