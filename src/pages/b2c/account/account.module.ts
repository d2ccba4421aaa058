import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { ProfileService } from './profile-service';
import { UserProfileComponent } from './user-profile.component';

/** What the organisation holds about the learner. */
@NgModule({
  imports: [pagesInBody([{ path: '', component: UserProfileComponent }])],
  providers: [ProfileService],
})
export class AccountModule {}
