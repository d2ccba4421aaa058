/*
 * Shows a signed-in consumer how far the set-up of the account is. On entering the page the
 * session is checked once the app is initialised; then the server is asked for the status again
 * and again. An answer goes into a signal that feeds both the bar and the text, and a complete one
 * ends the asking and opens the consumer's landing page.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { defer, repeat, retry, take, takeWhile, timeout } from 'rxjs';
import { MultiTenancy } from '@/appservices';
import { DoorComponent, doorLook } from '@/auth/door/door.exports';
import { Landing } from '@/auth/landing/landing.exports';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { B2cRegistrationService, isComplete } from '../consumerservices/consumer-services.exports';

/** Between two questions how far it is, in milliseconds. */
const pause = 5000;
/** A question without an answer by then is asked again. */
const patience = 30_000;

/** The owner of a new account waits here until it is set up, then comes to the first page. */
@Component({
  selector: 'app-progressassignment',
  imports: [DoorComponent, RouterLink, TranslatePipe],
  template: `
    <main
      appDoor
      [id]="tenancy.currentDomainTemplate || 'template5'"
      [owner]="door.owner()"
      [background]="door.background()"
    >
      <h1>{{ 'QMYPROGRESSTEXT' | translate }}</h1>
      <progress
        max="100"
        [value]="progressvalue()"
        [attr.aria-label]="'QMYPROGRESSTEXT' | translate"
      ></progress>
      <p role="status">
        {{ progressvalue() }}{{ 'PERCENTAGESYMBOL' | translate }} {{ 'COMPLETED' | translate }}
      </p>
      <p class="quiet">{{ 'PROGRESSHINT' | translate }}</p>
      <a class="btn plain" routerLink="/logout">{{ 'SIGN_OUT' | translate }}</a>
    </main>
  `,
  styles: `
    progress {
      width: 100%;
      height: 12px;
      accent-color: var(--brand);
    }
  `,
})
export class ProgressAssignmentComponent extends BaseComponent {
  private readonly landing = inject(Landing);
  /**
   * Handed to takeUntilDestroyed, because watch runs after an await, outside the injection context
   * in which the operator could find it alone.
   */
  private readonly left = inject(DestroyRef);
  private readonly service = inject(B2cRegistrationService);
  protected readonly tenancy = inject(MultiTenancy);
  protected readonly door = doorLook();
  /** In percent, as the server says it. */
  protected readonly progressvalue = signal<string | number>('0');

  constructor() {
    super();
    onPageEnter(() => void this.enter());
  }

  private async enter(): Promise<void> {
    const { _appSessionObject, _commonService, _navigation } = this._base;
    await _commonService.isAppInitialized();
    _commonService.showMainUI(true);
    if (_appSessionObject.isSignedIn()) this.watch();
    else _navigation.navigate(['b2chome']);
  }

  /**
   * A question ends with its first answer, so repeat asks anew five seconds later; defer makes
   * that a fresh call. An error or thirty seconds of silence goes to retry, which has no limit and
   * also waits five seconds. The inclusive takeWhile lets the complete status through before it
   * stops, otherwise the landing page would never open.
   */
  private watch(): void {
    const { domainId, userId } = this._base._appSessionObject;
    defer(() => this.service.RegistrationStatus(domainId, userId))
      .pipe(
        take(1),
        timeout(patience),
        retry({ delay: pause }),
        repeat({ delay: pause }),
        takeWhile((progress) => !isComplete(progress), true),
        takeUntilDestroyed(this.left),
      )
      .subscribe((progress) => {
        this.progressvalue.set(progress);
        if (isComplete(progress)) void this.landing.openForConsumer();
      });
  }
}
