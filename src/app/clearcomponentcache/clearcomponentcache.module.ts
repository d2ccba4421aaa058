import { Component, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

/** Blank: who passes through here finds the next page built afresh. */
@Component({
  selector: 'app-clearcomponentcache-component',
  template: '',
})
export class ClearComponentCacheComponent {}

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: ClearComponentCacheComponent }])],
})
export class ClearComponentCacheModule {}
