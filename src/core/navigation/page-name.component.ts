import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { pageNames } from './page-names';

/** The heading of a page that the table of names knows: `<h1 appPageName="support"></h1>`. */
@Component({
  selector: 'h1[appPageName]',
  imports: [TranslatePipe],
  template: `{{ title() | translate }}`,
})
export class PageNameComponent {
  readonly appPageName = input.required<keyof typeof pageNames>();
  protected readonly title = computed(() => pageNames[this.appPageName()].title);
}
