import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { plainText } from '@/wire/html-text';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { NotificationPane } from './notification-pane';
import { moduleOf, tabId } from './notification-rules';

/** The list under the bell. */
@Component({
  selector: 'app-Header-notification',
  imports: [IconButtonComponent, MarkupComponent, ModuleIconComponent, TranslatePipe],
  templateUrl: './notifications.component.html',
  styleUrl: './notifications.component.css',
})
export class NotificationsComponent {
  readonly pane = inject(NotificationPane);
  readonly getId = tabId;
  protected readonly wordsOf = plainText;

  constructor() {
    void this.pane.getNotificationCount();
  }

  iconOf(module: string): string {
    return moduleOf(module)?.icon ?? '';
  }
}
