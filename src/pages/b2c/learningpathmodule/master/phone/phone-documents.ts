import { inject, Injectable } from '@angular/core';
import { CommonService } from '@/appservices';
import { encodeAddress, FileManagerService } from '@/core/files/file-manager-service';
import type { Id } from '@/core/learning/courses/course-record';
import { Device, type StoredFile } from '@/device/device';
import { downloadsFolder, placeOf } from '@/offline/downloads/download';

const mediaTypes: Record<string, string> = { mp3: 'AUDIOCOURSE', mp4: 'VIDEOCOURSE' };

/** A document's file, or those that an archive held. */
interface PhoneDocument {
  files: StoredFile[];
  /** It has come just now. */
  isNew: boolean;
}

/** Documents of learning paths on a phone: each comes once, and opens from there. */
@Injectable({ providedIn: 'root' })
export class PhoneDocuments {
  private readonly common = inject(CommonService);
  private readonly device = inject(Device);
  private readonly disk = this.device.files;
  private readonly home = inject(FileManagerService).folderDirectory;

  /** Rejects with a text for the learner. Documents of one name have a folder each. */
  async fetch(id: Id, address: string): Promise<PhoneDocument> {
    const { fileName: name } = placeOf(address, '');
    const folder = `${this.home}${downloadsFolder}/LearningpathDocuments/${Number(id)}/`;
    const isArchive = /\.zip$/i.test(name);
    const target = folder + (isArchive ? `${name.replace(/\..*$/, '')}/` : name);
    const arriving = `${folder}arriving`;
    const isCutOff = isArchive && (await this.disk.kindOf(arriving));
    const isNew = isCutOff || !(await this.disk.kindOf(target));
    if (isNew) await this.download(address, arriving, target, isArchive);
    const files = isArchive
      ? // Macs add hidden files, which nobody can open.
        (await this.disk.list(target, true)).filter(({ name }) => !name.startsWith('.'))
      : [{ name, nativeURL: target, fullPath: target }];
    return { files, isNew: !!isNew };
  }

  /** Hands the file to the phone's app for its kind; the app plays sounds and films itself. */
  async open({ name, nativeURL }: StoredFile): Promise<void> {
    const extension = name.split('.').at(-1)!.toLowerCase();
    const media = mediaTypes[extension];
    if (!media) {
      await this.disk.openWith(nativeURL, this.common.getMIMEtype(extension) ?? '');
      return;
    }
    const url = nativeURL.replace(/[%&+=#]/g, encodeURIComponent);
    this.device.windows.openInApp(
      `assets/LaunchMedia/Launch.html?_coursetype=${media}&_url=${url}`,
    );
  }

  /** What arrives is moved or unpacked to its place when it is whole, and stands beside it until then. */
  private async download(
    address: string,
    arriving: string,
    target: string,
    isArchive: boolean,
  ): Promise<void> {
    if (!this.common.isOnLine()) throw new Error('Please check your Internet connectivity.');
    try {
      await this.disk.download(encodeAddress(address), arriving);
      if (!isArchive) {
        await this.disk.move(arriving, target);
        return;
      }
      if ((await this.disk.unzip(arriving, target)) !== 0) throw new Error('It is damaged.');
      await this.disk.remove(arriving);
    } catch (error) {
      console.warn(error);
      await this.disk.remove(arriving).catch(() => undefined);
      if (isArchive) await this.disk.removeTree(target).catch(() => undefined);
      throw new Error('Download Failed, please try again.');
    }
  }
}
