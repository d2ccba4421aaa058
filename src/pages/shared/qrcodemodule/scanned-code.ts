export interface ScannedCode {
  QRID?: unknown;
  Batch_ID: string;
  Unique_ID: unknown;
}

/** What a session's code says; null for any other code. */
export function readCode(text: string): ScannedCode | null {
  try {
    const content = Object(JSON.parse(text)) as Partial<Record<keyof ScannedCode, unknown>>;
    const { QRID, Batch_ID, Unique_ID } = content;
    // Codes made elsewhere may have it as a number.
    if (!['string', 'number'].includes(typeof Batch_ID) || !Batch_ID) return null;
    return { ...(QRID !== undefined && { QRID }), Batch_ID: String(Batch_ID), Unique_ID };
  } catch {
    return null;
  }
}
