import { Component } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { IconComponent } from '@/ui/icon.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { WayHomeComponent } from '../way-home.component';

/** What the organisation's learning offer is about, for strangers and for people who are signed in. */
@Component({
  selector: 'app-aboutus',
  imports: [IconComponent, ModuleIconComponent, TranslatePipe, WayHomeComponent],
  templateUrl: './aboutus.component.html',
  styleUrl: './aboutus.component.css',
})
export class InvestorAboutUsComponent extends BaseComponent {
  protected readonly offers = [
    { icon: 'learningpath', name: _('ABOUT_PATHS'), text: _('ABOUT_PATHS_TEXT') },
    { icon: 'elearn', name: _('ABOUT_COURSES'), text: _('ABOUT_COURSES_TEXT') },
    { icon: 'assess', name: _('ABOUT_TESTS'), text: _('ABOUT_TESTS_TEXT') },
    { icon: 'classroom', name: _('ABOUT_CLASSES'), text: _('ABOUT_CLASSES_TEXT') },
    { icon: 'accomplishments', name: _('ABOUT_CERTIFICATES'), text: _('ABOUT_CERTIFICATES_TEXT') },
  ];
  protected readonly promises = [
    _('ABOUT_ANY_TIME'),
    _('ABOUT_ANY_DEVICE'),
    _('ABOUT_GO_ON'),
    _('ABOUT_PROGRESS'),
  ];

  constructor() {
    super();
    onPageEnter(
      { key: PageKeys.PG_B2C_USER_ABOUTUS, view: 'evt_vpv_tracking_aboutus' },
      async () => undefined,
    );
  }
}
