// The demo organisation: each JSON file here fills the area's data of that name.
// A text such as "today-14" or "today-14 09:30" becomes that day, so that the data never grows old.
import { readdirSync, readFileSync } from 'node:fs';

const relativeDay = /^today(?:([+-]\d+))?(?: (\d\d:\d\d))?$/;

function dated(value: unknown): unknown {
  const [found, days = '0', time] = relativeDay.exec(typeof value === 'string' ? value : '') ?? [];
  if (!found) return value;
  const day = new Date(Date.now() + Number(days) * 86_400_000).toISOString().slice(0, 10);
  return time ? `${day}T${time}:00` : day;
}

/** A fresh copy of all that the demo organisation holds. */
export const demoData = (): Record<string, unknown> =>
  Object.fromEntries(
    readdirSync(import.meta.dirname)
      .filter((name) => name.endsWith('.json'))
      .map((name) => [
        name.slice(0, -'.json'.length),
        JSON.parse(readFileSync(`${import.meta.dirname}/${name}`, 'utf8'), (_, value: unknown) =>
          dated(value),
        ) as unknown,
      ]),
  );
