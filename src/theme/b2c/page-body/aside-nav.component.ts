import { Component, inject } from '@angular/core';
import { LoggingService } from '@/appservices';
import { AsideNavComponent, type MenuEntry } from '@/layout/layout.module';

/** What analytics hear of a click, by a word of the module's address. */
const events = [
  ['learningpath', 'event_learningpath'],
  ['index', 'event_home'],
  ['report', 'event_reports'],
] as const;

/** The side menu of the consumers' portal. */
@Component({
  selector: 'app-aside-nav-b2c',
  imports: [AsideNavComponent],
  template: `<app-aside-nav
    home="/index"
    [hasSearch]="true"
    [builtIn]="builtIn"
    (chosen)="note($event)"
  />`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class B2cAsideNavComponent {
  private readonly logging = inject(LoggingService);
  protected readonly builtIn = [
    { Name: 'ELEARN', title: 'Elearn', path: '/elearn', iconClass: 'elearn', type: '' },
  ];

  protected note({ path }: MenuEntry): void {
    const event = events.find(([word]) => path.includes(word))?.[1];
    if (event) void this.logging.setEventslog(event, 'SUCCESS');
  }
}
