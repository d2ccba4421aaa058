/*
 * Runs the confetti script with a fake frame queue and a recording drawing context, so that a test
 * decides when a frame is drawn and can count its calls. The script is imported once and keeps its
 * loop, pie and pieces between tests, so the tests depend on their order: the width cases start
 * the loop that the next one draws.
 */
import { Particle } from './shapes';

const frames: FrameRequestCallback[] = [];
const canvas = document.createElement('canvas');
canvas.id = 'drawing_canvas';

/** What the last frame drew, by the names of the drawing's calls. */
let drawn: { name: string; values: unknown[] }[] = [];
const context = new Proxy({} as CanvasRenderingContext2D, {
  get: (_, name: string) =>
    name === 'canvas' ? canvas : (...values: unknown[]) => drawn.push({ name, values }),
  // A set trap has to return true, or setting `fillStyle` would throw in a module's strict code.
  set: () => true,
});
const calls = (wanted: string) => drawn.filter(({ name }) => name === wanted);

function draw(count: number): void {
  for (let frame = 0; frame < count; frame++) {
    drawn = [];
    // Emptying the queue first leaves the frame that `next` asks for to the following round.
    const [next, ...others] = frames.splice(0);
    expect(others, 'one loop').toEqual([]);
    next?.(0);
  }
}

beforeAll(async () => {
  vi.stubGlobal('requestAnimationFrame', (frame: FrameRequestCallback) => frames.push(frame));
  vi.spyOn(canvas, 'getContext').mockReturnValue(context as never);
  await import('./script');
});
afterAll(() => vi.unstubAllGlobals());

it('does nothing on a page without its canvas', () => {
  window.startConfettiAnimation?.();
  expect(frames).toEqual([]);
});

it.each([
  [400, 600],
  [768, 1000],
  [800, 1300],
  [1600, 1300],
])('in a window of %i pixels draws %i pixels wide', (inner, width) => {
  vi.stubGlobal('innerWidth', inner);
  document.body.replaceChildren(canvas);
  window.startConfettiAnimation?.();
  expect([canvas.width, canvas.height]).toEqual([width, 700]);
});

it('fills its pie, lets the confetti fall and begins anew', () => {
  draw(25);
  expect(calls('moveTo'), 'the pie').toHaveLength(1);
  // Frames 26 to 31 still belong to the pie, so the eighth is the second with confetti.
  draw(8);
  expect(calls('fillRect'), 'the confetti').toHaveLength(450);
  window.startConfettiAnimation?.();
  // The slowest piece takes seven seconds, the fastest three.
  draw(3 * 60 - 1);
  expect(calls('fillRect')).toHaveLength(450);
  draw(4 * 60 + 5);
  expect(calls('fillRect')).toHaveLength(0);
  draw(35);
  expect(calls('fillRect')).toHaveLength(450);
});

it('lets each piece fall from its start to its end', () => {
  const at = (x: number, y: number) => ({ x, y });
  const piece = new Particle(at(300, 140), at(0, 0), at(600, 700), at(10, 764));
  while (!piece.complete) piece.update();
  drawn = [];
  piece.draw(context);
  expect(calls('translate')).toEqual([{ name: 'translate', values: [10, 764] }]);
});
