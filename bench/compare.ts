/** Milliseconds that one call takes: the middle one of several rounds, after a warm-up. */
function timeOf(work: () => unknown): number {
  const rounds: number[] = [];
  for (let round = 0; round < 9; round++) {
    const start = performance.now();
    let calls = 0;
    do {
      work();
      calls++;
    } while (performance.now() - start < 60);
    rounds.push((performance.now() - start) / calls);
  }
  return rounds.slice(2).sort((a, b) => a - b)[3]!;
}

const inMs = (ms: number) => `${ms.toFixed(ms < 0.1 ? 4 : ms < 10 ? 2 : 0)} ms`;

/** Prints ours beside another way to the same result. */
export function compare(what: string, ours: () => unknown, theirs: () => unknown): void {
  const [own, other] = [timeOf(ours), timeOf(theirs)];
  const columns = [inMs(own).padStart(12), inMs(other).padStart(12)];
  console.log(what.padEnd(46), ...columns, `${(other / own).toFixed(1)} times`.padStart(14));
}

export function heading(title: string, theirs: string): void {
  console.log(
    `\n${title.padEnd(46)}`,
    'ours'.padStart(12),
    theirs.padStart(12),
    'faster'.padStart(14),
  );
}
