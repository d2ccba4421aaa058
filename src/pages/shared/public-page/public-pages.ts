import { _ } from '@ngx-translate/core';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import type { Activity } from '@/logging/activity-log';
import { PageKeys } from '@/logging/tables/page-keys';

export type PublicPageName =
  | 'aboutus'
  | 'anticorruptionpolicy'
  | 'disclaimer'
  | 'help'
  | 'securityandprivacy'
  | 'termsandcondition';

/** What one page of this family has for itself. */
export interface PublicPage {
  /** The consumers' address of the page, and the name of the client firm's file for it. */
  name: PublicPageName;
  heading: string;
  /** The client firm's own heading, where it differs. */
  clientHeading?: string;
  sign: string;
  /** Where the organisation keeps the text. */
  text?: SwitchKey;
  key?: PageKeys;
  view: string;
  /** How the event log names the way back. */
  back?: Activity;
}

/** The pages that anybody can read without an account. */
export const publicPages: Readonly<Record<PublicPageName, PublicPage>> = {
  aboutus: {
    name: 'aboutus',
    heading: _('ABOUTUS'),
    sign: 'breadCrumb_aboutus',
    text: 'tfAboutUs',
    key: PageKeys.PG_B2C_USER_ABOUTUS,
    view: 'evt_vpv_tracking_aboutus',
  },
  anticorruptionpolicy: {
    name: 'anticorruptionpolicy',
    heading: _('ANTICORRUPTIONPOLICY'),
    sign: 'breadCrumb_anticorruptionpolicy',
    view: 'evt_vpv_tracking_anticorruptionpolicy',
  },
  disclaimer: {
    name: 'disclaimer',
    heading: _('DISCLAIMER'),
    clientHeading: _('RISKFACTORANDDESCLAIMER'),
    sign: 'breadCrumb_disclaimer',
    text: 'tfDisclaimer',
    key: PageKeys.PG_B2C_USER_DISCLAIMER,
    view: 'evt_vpv_tracking_disclaimers',
    back: {
      type: _('DISCLAIMER'),
      section: _('DISCLAIMER'),
      action: _('PHGOBACKTOREGISTERONE'),
      message: _('PHONE'),
    },
  },
  help: {
    name: 'help',
    heading: _('HELP'),
    sign: 'breadCrumb_help',
    key: PageKeys.PG_B2C_USER_HELP,
    view: 'evt_vpv_tracking_help',
    back: { type: _('HELP'), section: _('HELP'), action: _('GOBACKTOREGISTER') },
  },
  securityandprivacy: {
    name: 'securityandprivacy',
    heading: _('SECURITYANDPRIVACY'),
    sign: 'breadCrumb_securityandprivacy',
    text: 'tfPrivacyPolicy',
    view: 'evt_vpv_tracking_securityandprivacy',
  },
  termsandcondition: {
    name: 'termsandcondition',
    heading: _('TERMSANDCONDITIONSHEADING'),
    sign: 'breadCrumb_termsandconditions',
    text: 'tfTermsandconditions',
    key: PageKeys.PG_B2C_USER_TERMSANDCONDITON,
    view: 'evt_vpv_tracking_termsandconditions',
  },
};
