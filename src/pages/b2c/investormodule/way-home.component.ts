import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '@/ui/icon.component';

/** From any public page back to where strangers begin. */
@Component({
  selector: 'app-way-home',
  imports: [IconComponent, RouterLink, TranslatePipe],
  template: `
    <a routerLink="/b2cinvestor"
      ><app-icon class="turning" name="back" /> {{ 'HOME' | translate }}</a
    >
  `,
  styles: `
    :host {
      display: block;
    }
    a {
      display: inline-flex;
      align-items: center;
      gap: 2px;
      min-height: 32px;
      margin-inline-start: -6px;
      font-weight: 600;
      text-decoration: none;
    }
  `,
})
export class WayHomeComponent {}
