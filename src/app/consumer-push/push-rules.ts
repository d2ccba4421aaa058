import type { CloudMessage } from '@/device/device';

/** JSON text of it travels as the message's `customPayload`. */
export interface MessagePayload {
  /** The engagement service's id of the message. */
  messageId: string;
  /** Path of a page, its segments separated by "/". */
  screen?: string;
}

export function payloadOf(text?: string): MessagePayload | null {
  try {
    return JSON.parse(text || 'null') as MessagePayload | null;
  } catch {
    return null;
  }
}

/** The page that a message leads to; empty when it leads to none. */
export function screenOf(payload: MessagePayload | null): string {
  const screen = payload?.screen;
  if (typeof screen !== 'string' || ['', 'null', 'undefined'].includes(screen.trim())) return '';
  return screen;
}

export const opensAtOnce = ({ tap, show_notification }: CloudMessage): boolean =>
  tap === 'background' || (!tap && show_notification === 'true');

/** Addresses carry record ids enciphered. */
export const routeTo = (screen: string, encrypt: (id: string) => string): string[] =>
  screen
    .split('/')
    .map((segment) =>
      segment.trim() !== '' && !Number.isNaN(Number(segment)) ? encrypt(segment) : segment,
    );
