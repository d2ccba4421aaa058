import { Tab, TabContent, TabList, TabPanel, Tabs } from '@angular/aria/tabs';
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  contentChildren,
  Directive,
  inject,
  input,
  model,
  output,
  TemplateRef,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** One tab: `<ng-template appTab="open" heading="OPEN" [count]="3">what it shows</ng-template>` */
@Directive({ selector: 'ng-template[appTab]' })
export class TabDirective {
  readonly appTab = input.required<string>();
  /** A translation key or a finished text. */
  readonly heading = input.required<string>();
  readonly count = input<number>();
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}

/**
 * Several views in one place: `<app-tabs label="Results" [(selected)]="tab">` around an
 * `ng-template appTab` for each. A tab's content is made when somebody first looks, and kept.
 */
@Component({
  selector: 'app-tabs',
  imports: [NgTemplateOutlet, Tab, TabContent, TabList, TabPanel, Tabs, TranslatePipe],
  template: `
    <div ngTabs [class.compact]="compact()">
      @if (compact()) {
        <select
          [attr.aria-label]="label() | translate"
          (change)="selected.set($any($event.target).value)"
        >
          @for (tab of tabs(); track tab.appTab()) {
            <option [value]="tab.appTab()" [selected]="tab.appTab() === shown()">
              {{ tab.heading() | translate }}
            </option>
          }
        </select>
      }
      <div
        ngTabList
        class="tabs"
        selectionMode="follow"
        [attr.aria-label]="label() | translate"
        [selectedTab]="shown()"
        (selectedTabChange)="selected.set($event ?? '')"
      >
        @for (tab of tabs(); track tab.appTab()) {
          <button type="button" ngTab [value]="tab.appTab()" (pointerdown)="press(tab.appTab())">
            {{ tab.heading() | translate }}
            @if (tab.count() !== undefined) {
              <span class="tag">{{ tab.count() }}</span>
            }
          </button>
        }
      </div>
      @for (tab of tabs(); track tab.appTab()) {
        <div ngTabPanel class="panel" [value]="tab.appTab()" [preserveContent]="true">
          <ng-template ngTabContent><ng-container *ngTemplateOutlet="tab.template" /></ng-template>
        </div>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .tabs {
      display: flex;
      gap: 4px;
      overflow-x: auto;
      scrollbar-width: none;
      border-block-end: 1px solid var(--line);
    }
    button {
      display: inline-flex;
      align-items: center;
      gap: var(--gap-s);
      flex: none;
      min-height: var(--touch);
      padding: 0 14px;
      border: 0;
      border-block-end: 3px solid transparent;
      background: none;
      color: var(--ink-2);
      font-weight: 600;
    }
    button:hover {
      color: var(--ink);
    }
    [aria-selected='true'] {
      border-color: var(--brand);
      color: var(--brand-strong);
    }
    button:focus-visible {
      box-shadow: inset var(--ring);
    }
    select {
      display: none;
      width: 100%;
      height: var(--touch);
      padding: 0 12px;
      border: 1px solid #8b93a5;
      border-radius: var(--radius-s);
      background: var(--card);
      color: inherit;
      font: inherit;
      font-weight: 600;
    }
    @media (max-width: 425px) {
      select {
        display: block;
      }
      .compact > .tabs {
        display: none;
      }
    }
    .panel {
      padding-block-start: var(--gap);
    }
    .panel[inert] {
      display: none;
    }
  `,
})
export class TabsComponent {
  /** What the tabs are about, for screen readers: a translation key or a finished text. */
  readonly label = input.required<string>();
  /** The tab that shows; '' for the first. */
  readonly selected = model('');
  /** On a phone, a drop-down takes the place of the tabs. */
  readonly compact = input(false);
  /** The tab that shows was pressed once more. */
  readonly again = output();

  protected readonly tabs = contentChildren(TabDirective);
  protected readonly shown = computed(() => {
    const names = this.tabs().map((tab) => tab.appTab());
    return names.includes(this.selected()) ? this.selected() : names[0];
  });

  protected press(tab: string): void {
    if (tab === this.shown()) this.again.emit();
  }
}
