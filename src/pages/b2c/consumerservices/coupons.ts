import { inject, Injectable, Injector } from '@angular/core';
import { AppSessionObject, enAppSession, EncryptedStorage, MultiTenancy } from '@/appservices';
import { AuthService, type CouponRow } from '@/auth/auth-service.exports';
import { linkedCoupon } from '@/core/domain/linked-coupon';
import { answerOf } from '@/core/server/answer-of';
import { Device } from '@/device/device';

/** Coupons come from partners, whose look and name then go with whoever uses one. */
@Injectable({ providedIn: 'root' })
export class Coupons {
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _authService = inject(AuthService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);
  private readonly tenancy = inject(MultiTenancy);
  private readonly linked = linkedCoupon().code;

  /**
   * What the server says of a coupon: `ccresponse` is empty when it takes it, else the reason, which is
   * "Invalid Coupon Code" when there is no such coupon. Rejects when the server can't be asked.
   */
  async check(coupon: string, userCode: string, patience?: number): Promise<CouponRow> {
    const { domainId } = this._appSessionObject;
    const rows = await answerOf(
      this._authService.IsCoupanCode(domainId, coupon, userCode),
      patience,
    );
    return rows?.[0] ?? { ccresponse: 'Invalid Coupon Code', couponCode: '', logo: '' };
  }

  /**
   * Before somebody signs in: whose coupon was used here last takes it along. One of this link stays, and has
   * named its partner.
   */
  leaveToOwner(): void {
    if (this.linked) this._encryptedStorage.set(enAppSession.isCouponCode, true);
    else this.forget();
  }

  /** No partner is named by a coupon from now on. One who has a sign-in page of their own stays. */
  forget(): void {
    const { isCouponCode, thirdPartyName, tpLogoUrl } = enAppSession;
    if (this._appSessionObject.text(isCouponCode) === 'true') {
      for (const key of [thirdPartyName, tpLogoUrl]) this._encryptedStorage.set(key, '');
    }
    this._authService.setCoupanSession([{ couponCode: '', logo: '' }]);
    this._encryptedStorage.set(isCouponCode, false);
  }

  /**
   * For whoever signs in by an M-PIN, which is enough to get in: the coupon of the link names its partner
   * if it counts.
   */
  async useLinked(userCode: string): Promise<true> {
    const row = this.linked && (await this.check(this.linked, userCode, 5000).catch(() => null));
    if (row && !row.ccresponse) this.keep(row);
    return true;
  }

  /** For a coupon that the server has taken: it counts from now on. */
  keep(row: Pick<CouponRow, 'couponCode' | 'logo'>): void {
    this._authService.setCoupanSession([row]);
    this._encryptedStorage.set(enAppSession.isCouponCode, true);
    if (!row.logo) return;
    this._encryptedStorage.set(enAppSession.thirdPartyName, row.couponCode);
    this._encryptedStorage.set(enAppSession.tpLogoUrl, row.logo);
    this.tenancy.loadLogoManagement();
    if (this.device.isPhone) void this.takeAlong(row.logo);
  }

  /** The logo also shows without a network. */
  private async takeAlong(logo: string): Promise<void> {
    const { FileManagerService } = await import('@/core/files/file-manager-service');
    await this.injector.get(FileManagerService).offlineImagesStore(logo, 'commonImages');
  }
}
