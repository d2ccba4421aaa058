import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { Helpers } from '@/core/helpers';
import { AppState } from './app-state';
import { StartUp } from './start-up';

/** The root of the page: starts the app and holds what may lie over every screen. */
@Component({
  selector: 'app-root',
  imports: [RouterOutlet],
  template: `<div [hidden]="!isPlatformIntialize()"><router-outlet /></div>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppComponent {
  private readonly state = inject(AppState);
  readonly isPlatformIntialize = this.state.isPlatformIntialize;

  constructor() {
    effect(() => {
      if (!this.isPlatformIntialize()) Helpers.setLoading(true);
    });
    inject(StartUp).start();
  }
}
