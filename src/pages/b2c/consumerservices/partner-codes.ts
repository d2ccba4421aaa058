/** The kind of a distributor's partner code, as registration links write it. */
export enum PartnerKind {
  ARN = 0,
  RIA = 1,
}

/** By what a distributor names the person at the firm. */
export enum PersonKind {
  Email = 0,
  EUIN = 1,
  Mobile = 2,
}

const prefixes = { [PartnerKind.ARN]: 'ARN-', [PartnerKind.RIA]: 'IN' };

/** What somebody types or pastes, without the prefix that the server wants. */
export const partnerDigits = (typed: string): string =>
  typed.replace(/^\s*(ARN-?|IN)/i, '').replace(/[IN\s]/gi, '');

/** An EUIN as somebody types or pastes it, without the "E" that the server wants. */
export const euinDigits = (typed: string): string => typed.trim().replace(/^\D+/, '');

export const paddedCode = (digits: string): string => digits.padStart(4, '0');

/** The code as the server knows it. */
export const partnerCode = (kind: PartnerKind, digits: string): string =>
  prefixes[kind] + paddedCode(digits);

/** Whatever the chosen kind says: an address and a number of ten digits stand for themselves. */
export function personCode(typed: string): string {
  const entry = typed.trim();
  return entry.includes('@') || entry.length === 10 ? entry : `E${entry.replace(/^E/i, '')}`;
}

export function personKindOf(code: string): PersonKind {
  if (code.includes('@')) return PersonKind.Email;
  return code.length === 10 ? PersonKind.Mobile : PersonKind.EUIN;
}

/** The member that names the person in the data of an analytics event. */
export const personField = (code: string): string =>
  (['qmy_email', 'euin', 'qmy_mobile'] as const)[personKindOf(code)];

/** Both codes as somebody would type them, from those of an earlier session. */
export function typedCodes(arn: string, euin: string) {
  const kind = arn.startsWith(prefixes[PartnerKind.RIA]) ? PartnerKind.RIA : PartnerKind.ARN;
  const personKind = personKindOf(euin);
  return {
    kind,
    digits: arn.replace(prefixes[kind], ''),
    personKind,
    person: personKind === PersonKind.EUIN ? euin.replace('E', '') : euin,
  };
}
