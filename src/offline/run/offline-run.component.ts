import { Component, type ElementRef, inject, type OnDestroy, viewChild } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { OfflineRun, type ScormLaunch } from './offline-run';

/**
 * Where a page plays downloaded SCORM courses, over all that the page shows. `initOffline` starts one. The
 * run ends when the learner leaves it or the page.
 */
@Component({
  selector: 'app-offline-run',
  imports: [TranslatePipe],
  providers: [OfflineRun],
  templateUrl: './offline-run.component.html',
  styleUrl: './offline-run.component.css',
})
export class OfflineRunComponent implements OnDestroy {
  protected readonly run = inject(OfflineRun);
  private readonly holder = viewChild.required<ElementRef<HTMLElement>>('holder');

  /** The phone has the results. Comes once more when the server got them only later. */
  readonly ended = outputFromObservable(this.run.ended);

  /** False when there was nothing to play; the learner has been told. */
  initOffline(launch: ScormLaunch): Promise<boolean> {
    return this.run.initOffline(launch, this.holder().nativeElement);
  }

  ngOnDestroy(): void {
    this.run.CallLMSFinish();
  }
}
