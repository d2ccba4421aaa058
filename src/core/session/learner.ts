import { computed, inject, Injectable, signal } from '@angular/core';
import { environment } from '@/environments/environment';
import { filePath, processedUrl } from '../common/addresses';
import { CommonService } from '../common/common-service';
import { AppSessionObject, enAppSession } from './app-session';
import { EncryptedStorage } from './encrypted-storage';

/** The name and the face of whoever is signed in, as every part of the page shows them. */
@Injectable({ providedIn: 'root' })
export class Learner {
  private readonly common = inject(CommonService);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);
  private readonly shownName = signal('');
  private readonly shownPicture = signal('');

  readonly name = this.shownName.asReadonly();
  /** The whole address; empty without a picture. */
  readonly picture = this.shownPicture.asReadonly();
  /** What a page draws: without a network, the copy that a phone keeps of the picture. */
  readonly face = computed(
    () => this.picture() && this.common.pathbind(this.picture(), 'commonImages'),
  );

  /** Takes both from the session, which somebody has just opened or ended. */
  read(): void {
    this.shownName.set(this.session.text(enAppSession.full_name));
    this.shownPicture.set(this.addressOf(this.session.text(enAppSession.UserPhoto)));
  }

  rename(name: string): void {
    this.storage.set(enAppSession.full_name, name);
    this.shownName.set(name);
  }

  /** `path`: as the server names the picture; empty to have none. */
  show(path: string): void {
    const address = this.addressOf(path);
    this.storage.set(enAppSession.UserPhoto, address);
    this.shownPicture.set(address);
  }

  private addressOf(photo: string): string {
    // Some servers name the file by its place on their disk.
    const path = photo.replace(environment.photoFolder, '').trim();
    if (!path) return '';
    const domainUrl = this.session.text(enAppSession.domainUrl);
    return processedUrl({ domainUrl, domainProtoCol: '' }, domainUrl, filePath(path));
  }
}
