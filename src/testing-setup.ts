// A page that closes takes its timers with it. So must the page of a test file: a timer that finds
// no document any more would fail the whole run.
type Start = (...given: unknown[]) => number;
const clock = globalThis as unknown as Record<'setTimeout' | 'setInterval', Start>;
const started = new Set<number>();

for (const name of ['setTimeout', 'setInterval'] as const) {
  const start = clock[name];
  clock[name] = (...given) => {
    const timer = start(...given);
    started.add(timer);
    return timer;
  };
}

afterAll(() => started.forEach((timer) => clearTimeout(timer)));

// On a busy machine a script that loads on demand, or a test that reads all our files, takes seconds.
vi.setConfig({ testTimeout: 30_000 });
const { waitFor } = vi;
vi.waitFor = (check, options = 10_000) => waitFor(check, options);
