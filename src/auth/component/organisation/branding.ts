import { inject, Injectable } from '@angular/core';
import { CommonService, EncryptedStorage, Switches } from '@/appservices';
import { FileManagerService } from '@/core/files/file-manager-service';
import * as StoredKeys from '@/core/session/stored-keys';

/** What a phone keeps of an organisation's look. */
@Injectable({ providedIn: 'root' })
export class Branding {
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly switches = inject(Switches);
  private readonly _fileManager = inject(FileManagerService);

  /** The logos that pages show without network, too. */
  async keepLogos(): Promise<void> {
    const { folderDirectory } = this._fileManager;
    this._encryptedStorage.set(StoredKeys.styleFolder, folderDirectory);
    for (const key of ['brProjectLogo', 'brTopLeftLogo'] as const) {
      const logo = this.switches.value(key);
      if (!logo) continue;
      const address = this._commonService.addressOnSite(logo);
      await this._fileManager.offlineImagesStore(address, 'commonImages');
    }
  }

  /** Fetches the organisation's style sheets and what they refer to, once for this phone. */
  async unpack(domainID: string, address: string): Promise<void> {
    const { _file, folderDirectory } = this._fileManager;
    const folder = `${folderDirectory}assets/${domainID}/`;
    if ((await _file.kindOf(`${folder}CSS/custom/`)) === 'folder') return;
    const archive = `${folder}${domainID}.zip`;
    try {
      await _file.makeFolder(folder);
      await _file.download(encodeURI(address), archive);
      if ((await _file.unzip(archive, folder)) !== 0) throw new Error('The package is broken.');
      await _file.remove(archive);
    } catch (error) {
      // Half a package would pass for a whole one the next time.
      await _file.removeTree(folder).catch(() => undefined);
      throw error;
    }
  }
}
