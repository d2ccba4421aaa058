import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';
import { ProfileService } from './profile-service';
import { UserProfileComponent } from './user-profile.component';

/** What the organisation holds about the learner. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [{ path: '', component: UserProfileComponent }],
      },
    ]),
  ],
  providers: [ProfileService],
})
export class AccountModule {}
