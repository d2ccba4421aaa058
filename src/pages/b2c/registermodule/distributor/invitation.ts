import { base64ToText } from '@/wire/base64';
import {
  euinDigits,
  PartnerKind,
  personKindOf,
  PersonKind,
} from '../../consumerservices/consumer-services.exports';

/** What the address of the registration says of a distributor; '' for what it leaves out. */
export interface Invitation {
  kind: PartnerKind;
  /** The partner code without its prefix. */
  code: string;
  /** The key of what the organisation knows beforehand. */
  reference: string;
  email: string;
  mobile: string;
  /** Its digits alone. */
  euin: string;
}

/** A text that can't be read, or says "undefined", is none. */
function textOf(base64: string | null, prefix: string): string {
  try {
    const text = base64ToText(base64 ?? '').replace(prefix, '');
    return text === 'undefined' ? '' : text;
  } catch {
    return '';
  }
}

/** Four Base64 texts: "ARN-" and the code, "ref-" and the key, the kind, "E-" and who it is there. */
export function readInvitation(texts: { get(name: string): string | null }): Invitation {
  const person = textOf(texts.get('euin'), 'E-');
  const kind = personKindOf(person);
  return {
    kind: parseInt(textOf(texts.get('type'), '')) === 1 ? PartnerKind.RIA : PartnerKind.ARN,
    code: textOf(texts.get('arn'), 'ARN-'),
    reference: textOf(texts.get('id'), 'ref-'),
    email: kind === PersonKind.Email ? person : '',
    mobile: kind === PersonKind.Mobile ? person : '',
    euin: kind === PersonKind.EUIN ? euinDigits(person) : '',
  };
}
