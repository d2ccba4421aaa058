// The least that an Angular app with a router can be: what the client's start is measured against.
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter, RouterOutlet } from '@angular/router';

@Component({
  selector: 'app-home',
  template: `<h1>Empty</h1>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HomeComponent {}

@Component({
  selector: 'app-root',
  imports: [RouterOutlet],
  template: `<router-outlet />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class AppComponent {}

void bootstrapApplication(AppComponent, {
  providers: [provideRouter([{ path: '**', component: HomeComponent }])],
});
