/*
 * Turns the organisation's settings into blocks for the contact page. Every block is built first,
 * with no lines where a value is missing, and the empty ones are dropped at the end, which keeps
 * the order fixed.
 */
import { _ } from '@ngx-translate/core';
import type { Switches } from '@/core/domain/switches';
import { siteAddress } from '@/core/navigation/web-address';

/** One way to reach the organisation. */
export interface ContactBlock {
  heading: string;
  /** Authored markup. */
  markup?: string;
  lines: { label?: string; text: string; link?: string; note?: string }[];
}

type Reader = Pick<Switches, 'value' | 'checked'>;

/** What the organisation tells of itself, in the order of the page; what it leaves out is missing. */
export function contactDetails(switches: Reader): ContactBlock[] {
  const email = switches.value('txtEmailTo');
  const hidesNumbers = switches.value('rbtShowPhoneAndFax') === 'No';
  // A number needs both its kind ticked here and a text; 'Fax' alone leaves out the phone even if
  // one is given.
  const shown = hidesNumbers ? [] : switches.checked('chkShowPhoneOrFax');
  const numbers = [
    { kind: 'Phone', label: _('PHONENO'), text: switches.value('txtPhone') },
    { kind: 'Fax', label: _('FAXNO'), text: switches.value('txtFax') },
  ].filter(({ kind, text }) => shown.includes(kind) && text);
  const site = switches.value('txtVisit');
  // Empty for what isn't a web address, and then the site isn't shown even as text.
  const link = siteAddress(site);
  const siteNote = switches.value('txtWebsiteURLAdditionalText');
  // 'NA' stands for no note.
  const note = siteNote === 'NA' ? '' : siteNote;
  const blocks: ContactBlock[] = [
    { heading: _('ADDRESS'), markup: switches.value('tfMailTo'), lines: [] },
    { heading: _('ORMAILTO'), lines: email ? [{ text: email, link: `mailto:${email}` }] : [] },
    {
      heading: _('ORCAll'),
      lines: numbers.map(({ label, text }) => ({ label, text, link: `tel:${text}` })),
    },
    { heading: _('ORVISIT'), lines: link ? [{ text: site, link, note }] : [] },
  ];
  // The address has markup and no lines, the others the reverse, so either is enough.
  return blocks.filter(({ markup, lines }) => Boolean(markup) || lines.length > 0);
}
