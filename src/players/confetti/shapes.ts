/*
 * Holds the two shapes that the animation draws by turns: `update` goes one frame on, `draw`
 * paints the state reached, and `complete` tells the caller when to change over. A piece counts
 * seconds up to its own random duration, a pie whole frames.
 */
import { cubeBezier, inBack, outCubic, type Point } from './motion';

const TWO_PI = Math.PI * 2;
const HALF_PI = Math.PI / 2;

/** The animation's time in one frame, however long the frame really takes. */
const timeStep = 1 / 60;

const colors = ['#e87050', '#c77802', '#fce965', '#a5cb56', '#34c4e6'];

/** A piece of paper that flutters along a curve. */
export class Particle {
  private time = 0;
  private readonly duration = 3 + Math.random() * 4;
  private readonly color = colors[Math.floor(Math.random() * colors.length)]!;
  private x: number;
  private y: number;
  private r = 0;
  private sy = 0;

  constructor(
    private readonly p0: Point,
    private readonly p1: Point,
    private readonly p2: Point,
    private readonly p3: Point,
  ) {
    ({ x: this.x, y: this.y } = p0);
  }

  get complete(): boolean {
    // Exact equality works because `update` caps the time at the duration itself.
    return this.time === this.duration;
  }

  update(): void {
    this.time = Math.min(this.duration, this.time + timeStep);
    const way = outCubic(this.time, 0, 1, this.duration);
    const { x, y } = cubeBezier(this.p0, this.p1, this.p2, this.p3, way);
    // Needs the old position for the direction, so x and y change only afterwards.
    this.r = Math.atan2(y - this.y, x - this.x) + HALF_PI;
    // Five full waves over the way; it ends near 0, so a landed piece is all but flat.
    this.sy = Math.sin(Math.PI * way * 10);
    this.x = x;
    this.y = y;
  }

  draw(ctx: CanvasRenderingContext2D): void {
    ctx.save();
    ctx.translate(this.x, this.y);
    ctx.rotate(this.r);
    ctx.scale(1, this.sy);
    ctx.fillStyle = this.color;
    ctx.fillRect(-5.5, -5, 11, 10);
    ctx.restore();
  }
}

const radius = 24;
/** In frames. */
const [filling, vanishing] = [25, 6];

/** A pie that fills up, swells a little and vanishes. */
export class Pie {
  private frame = 0;

  get complete(): boolean {
    // True at frame 31 only; an update beyond it would make this false again.
    return this.frame === filling + vanishing;
  }

  reset(): void {
    this.frame = 0;
  }

  update(): void {
    this.frame += 1;
  }

  draw(ctx: CanvasRenderingContext2D): void {
    const share = Math.min(1, this.frame / filling);
    // Stays 0 until frame 25; at frame 26 it is about -0.035, which swells the radius to 24.8.
    const gone = inBack(Math.max(0, this.frame - filling), 0, 1, vanishing);
    ctx.fillStyle = '#000';
    ctx.beginPath();
    ctx.moveTo(0, 0);
    ctx.arc(0, 0, radius * (1 - gone), -HALF_PI, TWO_PI * share - HALF_PI);
    ctx.fill();
  }
}
