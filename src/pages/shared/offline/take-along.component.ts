import { Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import { canTakeAlong, type Download, isSameDownload } from '@/offline/downloads/download';
import { DownloadQueue } from '@/offline/downloads/download-queue';
import { IconComponent } from '@/ui/icon.component';

/**
 * A course or a step on a phone: its download, how far that is, and the way to open it without a network.
 * `<app-take-along [download]="courseDownload(row)" [isHere]="!!row.newUpdatedPath" (play)="..." />`
 */
@Component({
  selector: 'app-take-along',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './take-along.component.html',
  styleUrl: './take-along.component.css',
})
export class TakeAlongComponent {
  readonly download = input.required<Download>();
  /** As its row says. */
  readonly isHere = input.required<boolean>();
  /** The server has a newer version than the one that is here. */
  readonly isOlder = input(false);
  /** False while it may come here, but not be opened yet. */
  readonly canPlay = input(true);
  /** What has to come before the transfer; with false there is none. */
  readonly before = input<() => Promise<boolean>>();
  readonly play = output();
  /** The transfer has ended: the row is another one now. */
  readonly ended = output();

  private readonly common = inject(CommonService);
  private readonly queue = inject(DownloadQueue);

  protected readonly isPreparing = signal(false);
  protected readonly hasFailed = signal(false);
  protected readonly isOnLine = computed(() => this.common.isOnLine());
  protected readonly canCome = computed(
    () =>
      this.common.DataDownloadOnMobile && canTakeAlong(this.download().type, this.download().url),
  );
  /** Undefined when no transfer runs, -1 while nobody knows its size. */
  protected readonly percent = computed(() =>
    this.queue.percent(this.download().id, this.download().kind),
  );

  constructor() {
    this.queue.ended.pipe(takeUntilDestroyed()).subscribe(({ download, done }) => {
      if (!isSameDownload(download, this.download())) return;
      this.hasFailed.set(!done);
      this.ended.emit();
    });
  }

  protected async fetch(): Promise<void> {
    this.hasFailed.set(false);
    this.isPreparing.set(true);
    try {
      if ((await this.before()?.()) === false) return;
      void this.queue.downloadFileQueue(this.download());
    } finally {
      this.isPreparing.set(false);
    }
  }
}
