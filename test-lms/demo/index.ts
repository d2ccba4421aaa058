// The demo organisation: each JSON file here fills the area's data of that name.
import { readdirSync, readFileSync } from 'node:fs';

/** A fresh copy of all that the demo organisation holds. */
export const demoData = (): Record<string, unknown> =>
  Object.fromEntries(
    readdirSync(import.meta.dirname)
      .filter((name) => name.endsWith('.json'))
      .map((name) => [
        name.slice(0, -'.json'.length),
        JSON.parse(readFileSync(`${import.meta.dirname}/${name}`, 'utf8')) as unknown,
      ]),
  );
