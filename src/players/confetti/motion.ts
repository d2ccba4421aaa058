export interface Point {
  x: number;
  y: number;
}

/** Fast at first, then slower: `time` of `duration` on the way from `start` by `change`. */
export const outCubic = (time: number, start: number, change: number, duration: number): number =>
  change * ((time / duration - 1) ** 3 + 1) + start;

/** Goes back a little before it leaves. */
export function inBack(time: number, start: number, change: number, duration: number): number {
  const swing = 1.70158;
  const part = time / duration;
  return change * part ** 2 * ((swing + 1) * part - swing) + start;
}

/** Where a cubic Bézier curve from `p0` to `p1` is at `t`, from 0 to 1. */
export function cubeBezier(p0: Point, c0: Point, c1: Point, p1: Point, t: number): Point {
  const rest = 1 - t;
  const along = (axis: 'x' | 'y') =>
    rest ** 3 * p0[axis] +
    3 * rest ** 2 * t * c0[axis] +
    3 * rest * t ** 2 * c1[axis] +
    t ** 3 * p1[axis];
  return { x: along('x'), y: along('y') };
}
