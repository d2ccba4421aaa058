/*
 * Lists the signed-in learner's downloads with their sizes and progress, and deletes them on
 * request. `filter` reads the entries from the local store, `list` holds them, and `data` and
 * `total` follow from it. The list is read again when the queue reports an end and after each
 * attempt to delete. `deleting` marks the entry on its way out and keeps a second deletion from
 * starting meanwhile.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import { Device } from '@/device/device';
import { EventKeys } from '@/logging/tables/event-keys';
import { DownloadQueue } from '@/offline/downloads/download-queue';
import { folderOf } from '@/offline/downloads/download-rows';
import { LocalStore } from '@/offline/store/local-store';
import type { DownloadManagerEntry } from '@/offline/store/records';
import { focusNext } from '@/ui/focus-next';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { isSame } from '@/wire/answers';
import { fileIcon, FileSize, ModuleType, totalSize } from './download-view';

/**
 * The page under which `record` logs its events; the entry of the page itself is logged under the
 * key given to `list`.
 */
const page = PageKeys.PG_QJT_SHARED_MANAGEDOWNLOAD_MANAGEDOWNLOAD;

/** What takes the phone's space, and how to have it back. */
@Component({
  selector: 'app-Header-notification',
  imports: [
    IconButtonComponent,
    ModuleIconComponent,
    NoticeComponent,
    PageNameComponent,
    TranslatePipe,
  ],
  templateUrl: './managedownload.component.html',
  styleUrl: './managedownload.component.css',
})
export class ManageDownloadComponent extends BaseComponent {
  private readonly device = inject(Device);
  private readonly queue = inject(DownloadQueue);
  private readonly store = inject(LocalStore);
  private readonly translate = inject(TranslateService);

  private readonly focus = focusNext();

  protected readonly isPhone = this.device.isPhone;
  protected readonly list = onPageEnter(
    { key: PageKeys.PG_B2B_USER_MANAGEDWNLOAD, name: pageNames.downloads },
    () => this.filter(),
  );
  /**
   * Empty until the first reading is done, so the total starts as "0 Bytes".
   */
  protected readonly data = computed(() => this.list.value() ?? []);
  protected readonly total = computed(() => FileSize(totalSize(this.data())));
  /**
   * Stays set until the list has been read again, not just until the package is gone.
   */
  protected readonly deleting = signal<DownloadManagerEntry | null>(null);

  protected readonly FileSize = FileSize;
  protected readonly fileIcon = fileIcon;
  protected readonly ModuleType = ModuleType;

  constructor() {
    super();
    // `takeUntilDestroyed` without an argument needs an injection context, so this belongs in the
    // constructor.
    this.queue.ended.pipe(takeUntilDestroyed()).subscribe(() => void this.list.again());
  }

  /** -1 while nobody knows its size. */
  protected percentOf(entry: DownloadManagerEntry): number {
    // `??` keeps a true 0, so a download that has just begun isn't taken for one of unknown size.
    return this.queue.percentIn(folderOf(entry)) ?? -1;
  }

  protected openCourses(): void {
    this._base._navigation.navigate(['elearn']);
  }

  protected async deleteFile(entry: DownloadManagerEntry): Promise<void> {
    const question = this.translate.instant('DELETE_DOWNLOAD', { name: entry.FileName });
    // `deleting` is tested first, so no question appears while another deletion is running.
    if (this.deleting() || !(await this.device.person.confirm(question))) return;
    this.deleting.set(entry);
    try {
      // The queue discards what its finder returns for an entry, not the stored entry itself.
      const find = await this.queue.finder();
      await this.queue.discard(find(entry));
      this.record(EventKeys.QJT_SHARED_MANAGEDOWNLOAD_MANAGEDOWNLOAD_DELETEFILE, 'Success');
    } catch (error) {
      this.record(EventKeys.QJT_SHARED_MANAGEDOWNLOAD_MANAGEDOWNLOAD_DELETEFILE, 'Failed');
      this._base._globalErrorHandler.logError(
        error,
        'managedownload',
        'managedownload',
        'deleteFile',
      );
      // A failure is told to the learner but doesn't end the method: the list is still read again
      // and the buttons are released.
      this._base._modalService.error('TECHNICALISSUE');
    }
    await this.list.again();
    this.deleting.set(null);
    // The button that had the focus is gone.
    this.focus('h1');
  }

  /** The learner's own; what failed or was deleted is marked so. */
  private async filter(): Promise<DownloadManagerEntry[]> {
    const { userId } = this._base._appSessionObject;
    // Waits for the queue's tidying, so that the entries aren't read while it is still at work.
    await this.queue.tidied;
    const entries = await this.store.read('downloadManager.json');
    this.record(EventKeys.QJT_SHARED_MANAGEDOWNLOAD_MANAGEDOWNLOAD_FILTER, 'Success');
    // Deleted entries can remain in the store with their mark, and the store may hold those of
    // other learners, so both are left out here.
    return entries.filter(({ IsDeleted, Ref_UserId }) => !IsDeleted && isSame(Ref_UserId, userId));
  }

  private record(event: EventKeys, status: 'Success' | 'Failed'): void {
    const object = 'MANAGEDOWNLOAD';
    this._base._loggingService.triggerEvent(page, event, status, '', object, '', false, '');
  }
}
