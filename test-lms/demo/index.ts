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

function read(folder: string): Record<string, unknown> {
  const names = readdirSync(folder).filter((name) => name.endsWith('.json'));
  return Object.fromEntries(
    names.map((name) => [
      name.slice(0, -'.json'.length),
      JSON.parse(readFileSync(`${folder}/${name}`, 'utf8'), (_, value: unknown) =>
        dated(value),
      ) as unknown,
    ]),
  );
}

/** A fresh copy of all that the demo organisation holds. */
export const demoData = () => read(import.meta.dirname);

/** What every organisation can teach; the rest belongs to the people of the one that it was made for. */
const content = [
  ...['assessments', 'banners', 'courses', 'feedbackForms', 'languages', 'masters'],
  ...['quizPaths', 'registrationFields', 'searches', 'topics'],
];

/** An organisation with investors and distributors (consumers/), who may learn the same. */
export const consumerDemoData = () => ({
  ...Object.fromEntries(Object.entries(demoData()).filter(([name]) => content.includes(name))),
  ...read(`${import.meta.dirname}/consumers`),
});
