/*
 * Hands the shared header a fixed plan for the consumers' portal, which says what it offers, where
 * its links lead and which events belong to them.
 */
import { Component } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { HeaderNavComponent, type HeaderPlan } from '@/layout/layout.module';

/**
 * The object lives outside the class, so its reference stays the same and change detection sees no
 * new input. The labels are translation keys, which the marker function returns unchanged.
 */
const header: HeaderPlan = {
  hasNews: false,
  home: 'index',
  searchPage: '/globalsearch',
  hasHistory: false,
  offline: _('Please check Internet.'),
  hasContact: true,
  profile: { label: _('MYACCOUNT'), path: 'userprofile', event: 'event_qmy_myaccount' },
  contact: { label: _('GETINTOUCH'), path: 'contact', event: 'event_qmy_getintouch' },
  signOut: { label: _('SIGN_OUT'), event: 'event_qmy_logout' },
};

/** The top of the consumers' portal for learners. */
@Component({
  selector: 'app-header-nav-b2c',
  imports: [HeaderNavComponent],
  template: `<app-header-nav [plan]="header" />`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class B2cHeaderNavComponent {
  protected readonly header = header;
}
