import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { GlobalSearchComponent } from './global-search.component';

/** What the header's search finds. */
@NgModule({
  imports: [pagesInBody([{ path: '', component: GlobalSearchComponent }])],
})
export class GlobalSearchModule {}
