import { _ } from '@ngx-translate/core';
import type { NamedPage } from './breadcrumb-service';

/** `sign` is the style class of its sign, by which organisations' style sheets know it. */
const page = (path: string, title: string, sign = path): NamedPage => ({
  path,
  title,
  sign: `breadCrumb_${sign}`,
});

const classes = page('classroomtraining', _('CLASSROOMTRAINING'), 'classroom');
const support = page('support', _('SUPPORT'));

/**
 * What the pages of both areas are called, and their address there: heading, trail and browser tab take
 * it from here. A course or a topic is called by its own name.
 */
export const pageNames = {
  achievements: page('accomplishments', _('ACCOMPLISHMENTS')),
  assessments: page('assess', _('ASSESS')),
  catalogue: page('catalogue', _('CATALOGUE')),
  class: { ...classes, title: _('AGENDA'), below: classes },
  classRequest: { ...classes, title: _('REQUESTNEWTRAINING'), below: classes },
  classes,
  closedTicket: { ...support, title: _('CLOSED_TICKETS_DETAILS'), below: support },
  contact: page('contact', _('GETINTOUCH')),
  courses: page('elearn', _('ELEARN')),
  downloads: page('download', _('DELETEDOWNLOADS'), 'report'),
  learningPaths: page('learningpath', _('LEARNINGPATH')),
  mpin: page('passwordmanagement/changepassword', _('MPINSETTINGS'), 'catalogue'),
  profile: page('user/profile', _('MYPROFILE'), 'profile'),
  qrCode: page('qrcodescanner', _('QRCODESCANNER')),
  reopenedTicket: { ...support, title: _('CLOSED_TICKETS_PAGE'), below: support },
  reports: page('report', _('REPORT')),
  search: page('global', _('GLOBALSEARCH'), 'search'),
  support,
  ticket: { ...support, title: _('PENDING_TICKETS_PAGE'), below: support },
} satisfies Record<string, NamedPage>;
