import { signal } from '@angular/core';
import type { typedCodes } from './partner-codes';

/** Whom a sign-in has asked about in vain. */
export interface UnknownDistributor {
  typed: ReturnType<typeof typedCodes>;
  /** As the server knows people: "ARN-0047 · rosa@broker.example". */
  name: string;
  /** The address of the sign-in, with the page that was asked for. */
  page: string;
}

/** The registration, to which strangers are led, tells them, and leads back to what they have typed. */
export const unknownDistributor = signal<UnknownDistributor | null>(null);
