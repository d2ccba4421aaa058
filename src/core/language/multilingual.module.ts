import { NgModule } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MultilingualDirective } from './multilingual.directive';

/** What a page needs to speak the learner's language. */
@NgModule({
  imports: [TranslatePipe, MultilingualDirective],
  exports: [TranslatePipe, MultilingualDirective],
})
export class MultilingualModule {}
