import { _ } from '@ngx-translate/core';
import type { Switches } from '@/core/domain/switches';
import { siteAddress } from '@/core/navigation/web-address';
import { readWord } from '@/wire/answers';

/** One way to reach the organisation. */
export interface ContactBlock {
  heading: string;
  /** Authored markup. */
  markup?: string;
  lines: { label?: string; text: string; link?: string; note?: string }[];
}

type Reader = Pick<Switches, 'value' | 'checked'>;

/** What the organisation tells of itself, in the order of the page; what it leaves out is missing. */
export async function contactDetails(switches: Reader): Promise<ContactBlock[]> {
  const [address, email, showsPhones, phone, fax, site, siteNote] = await Promise.all([
    switches.value('tfMailTo'),
    switches.value('txtEmailTo'),
    switches.value('rbtShowPhoneAndFax'),
    switches.value('txtPhone'),
    switches.value('txtFax'),
    switches.value('txtVisit'),
    switches.value('txtWebsiteURLAdditionalText'),
  ]);
  const shown = readWord(showsPhones) === 'no' ? [] : await switches.checked('chkShowPhoneOrFax');
  const numbers = [
    { kind: 'Phone', label: _('PHONENO'), text: phone },
    { kind: 'Fax', label: _('FAXNO'), text: fax },
  ].filter(({ kind, text }) => shown.includes(kind) && text);
  const blocks: ContactBlock[] = [
    { heading: _('ADDRESS'), markup: address, lines: [] },
    { heading: _('ORMAILTO'), lines: email ? [{ text: email, link: `mailto:${email}` }] : [] },
    {
      heading: _('ORCAll'),
      lines: numbers.map(({ label, text }) => ({ label, text, link: `tel:${text}` })),
    },
    { heading: _('ORVISIT'), lines: siteLines(site, siteNote) },
  ];
  return blocks.filter(({ markup, lines }) => Boolean(markup) || lines.length > 0);
}

function siteLines(site: string, note: string): ContactBlock['lines'] {
  const link = siteAddress(site);
  return link ? [{ text: site, link, note: note === 'NA' ? '' : note }] : [];
}
