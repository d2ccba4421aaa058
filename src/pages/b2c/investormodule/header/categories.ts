import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CommonService } from '@/appservices';
import type { Tree } from '@/core/common/lists';
import { Latest } from '@/core/latest';
import { webAddress } from '@/core/navigation/web-address';
import { PublicCalls, type CategoryRow } from '@/pages/b2c/consumerservices/public-calls.exports';

export type Category = Tree<CategoryRow>;

/** The categories of the menu. They stay from page to page, so that the menu doesn't blink. */
@Injectable({ providedIn: 'root' })
export class Categories {
  private readonly common = inject(CommonService);
  private readonly home = inject(PublicCalls);
  private readonly data = new Latest((domainId: string) => this.read(domainId));

  /** Those at the top, with the others below them. */
  readonly tree = this.data.value.asReadonly();

  /** Without an answer there is no menu, or the organisation's former one. */
  async load(): Promise<void> {
    await this.data.load(await this.common.isAppInitialized());
  }

  private async read(domainId: string): Promise<Category[]> {
    const rows = (await firstValueFrom(this.home.getCategory(domainId))) ?? [];
    const known = rows.map((row) => ({ ...row, CourseURL: webAddress(row.CourseURL ?? '') }));
    return this.common.list_to_tree<CategoryRow>(known, 'CategoryID', 'ParentCategory_ID');
  }
}
