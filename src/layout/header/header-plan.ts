import { _ } from '@ngx-translate/core';

export interface HeaderEntry {
  /** Translation key. */
  label: string;
  path: string;
  /** What analytics hear of a click. */
  event?: string;
}

/** What differs between the headers of an organisation's staff and of its customers. */
export interface HeaderPlan {
  /** Notifications, announcements, the network and the cart. */
  hasNews: boolean;
  /** Where the logo leads; without it, to the learner's first module. */
  home?: string;
  searchPage: string;
  /** The search field offers what was searched before. */
  hasHistory: boolean;
  /** What a search without a network is told. */
  offline: string;
  /** Everybody can write to the organisation, whatever its switches say. */
  hasContact: boolean;
  profile: HeaderEntry;
  contact: HeaderEntry;
  signOut: Omit<HeaderEntry, 'path'>;
}

export const staffHeader: HeaderPlan = {
  hasNews: true,
  searchPage: '/global',
  hasHistory: true,
  offline: _('Please_check_internet_connectivity'),
  hasContact: false,
  profile: { label: _('MYPROFILE'), path: 'user/profile' },
  contact: { label: _('CONTACTUS'), path: 'contact' },
  signOut: { label: _('SIGN_OUT') },
};
