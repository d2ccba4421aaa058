export interface ScannedCode {
  QRID?: unknown;
  Batch_ID: string;
  Unique_ID: unknown;
}

/** What a session's code says; null for any other code. */
export function readCode(text: string): ScannedCode | null {
  try {
    const { QRID, Batch_ID, Unique_ID } = Object(JSON.parse(text)) as Partial<ScannedCode>;
    if (typeof Batch_ID !== 'string' || !Batch_ID) return null;
    return { ...(QRID !== undefined && { QRID }), Batch_ID, Unique_ID };
  } catch {
    return null;
  }
}
