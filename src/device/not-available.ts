/** What an operation fails with where the machine has no such thing. */
export class NotAvailableError extends Error {
  constructor(what: string) {
    super(`${what}: not available here`);
    this.name = 'NotAvailableError';
  }
}

/** An operation that this machine lacks. */
export const notAvailable = (what: string) => (): Promise<never> =>
  Promise.reject(new NotAvailableError(what));
