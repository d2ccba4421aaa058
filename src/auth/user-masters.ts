/**
 * Master values as the server takes them in one text: "Name#value,Name#value". A typed value can't
 * add masters of its own.
 */
export const userMasterText = (values: Iterable<readonly [name: string, value: string]>): string =>
  [...values].map(([name, value]) => `${name}#${value.replace(/[,#]/g, '-')}`).join(',');
