import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { withQuery } from './server/query';
import { ApiService } from './server/api-service';
import { CommonService } from './common/common-service';

/** The app's page in the phone's store, where a newer version waits. */
@Injectable({ providedIn: 'root' })
export class StorePage {
  private readonly _apiService = inject(ApiService);
  private readonly _commonService = inject(CommonService);
  private readonly device = inject(Device);

  async open(): Promise<void> {
    const { packageName } = this._commonService;
    const appId = this._commonService.onlyforIos()
      ? environment.iosStoreId || (await this.appleId(packageName))
      : packageName;
    await this.device.person.openStorePage(appId);
  }

  /** Apple's store knows the app by a number of its own, which a build may lack. */
  private async appleId(packageName: string): Promise<string> {
    const found = await firstValueFrom(
      this._apiService.getExternal<{ results: { trackId: number }[] }>(
        withQuery('https://itunes.apple.com/lookup', { bundleId: packageName }),
      ),
    );
    return String(found.results[0]!.trackId);
  }
}
