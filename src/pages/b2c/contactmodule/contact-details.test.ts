/*
 * Checks which blocks and links `contactDetails` makes of an organisation's settings, using plain
 * objects in place of the switches.
 */
import { contactDetails } from './contact-details';

const acme = {
  tfMailTo: '<b>Acme</b><br>Dock 4',
  txtEmailTo: 'help@acme.example',
  txtPhone: '+49 30 1234',
  txtFax: '+49 30 1235',
  txtVisit: 'www.acme.example',
  txtWebsiteURLAdditionalText: 'NA',
};

/**
 * Flattens each block to its heading followed by its links, so one list shows order and gaps
 * alike. A missing key reads as ''.
 */
const linksOf = (values: Record<string, string>, checked = ['Phone', 'Fax']) => {
  const blocks = contactDetails({
    value: (key) => values[key] ?? '',
    checked: () => checked,
  });
  return blocks.flatMap(({ lines, heading }) => [heading, ...lines.map(({ link }) => link)]);
};

it('shows what the organisation tells of itself, and nothing else', () => {
  const [address, mail, site] = [['ADDRESS'], ['ORMAILTO', 'mailto:help@acme.example'], 'ORVISIT'];
  const numbers = ['ORCAll', 'tel:+49 30 1234', 'tel:+49 30 1235'];
  const www = [site, 'https://www.acme.example/'];
  expect(linksOf(acme)).toEqual([...address, ...mail, ...numbers, ...www]);
  expect(linksOf(acme, ['Fax'])).toContain(numbers[2]);
  const without = linksOf({ ...acme, rbtShowPhoneAndFax: 'No' });
  expect(without).toEqual([...address, ...mail, ...www]);
  // Only the exact 'No' hides the numbers.
  expect(linksOf({ ...acme, rbtShowPhoneAndFax: 'no' })).toEqual(linksOf(acme));
  // Neither this nor a script is taken for a web address, so the whole block goes.
  expect(linksOf({ txtVisit: '-' })).toEqual([]);
  expect(linksOf({ txtVisit: 'javascript:alert(1)' })).toEqual([]);
});
