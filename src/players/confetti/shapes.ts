import { cubeBezier, inBack, outCubic, type Point } from './motion';

const TWO_PI = Math.PI * 2;
const HALF_PI = Math.PI / 2;

/** The animation's time in one frame, however long the frame really takes. */
const timeStep = 1 / 60;

const colors = ['#e87050', '#c77802', '#fce965', '#a5cb56', '#34c4e6'];

/** A piece of paper that flutters along a curve. */
export class Particle {
  complete = false;
  private time = 0;
  private readonly duration = 3 + Math.random() * 4;
  private readonly color = colors[Math.floor(Math.random() * colors.length)]!;
  private readonly w = 11;
  private readonly h = 10;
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

  update(): void {
    this.time = Math.min(this.duration, this.time + timeStep);
    const way = outCubic(this.time, 0, 1, this.duration);
    const { x, y } = cubeBezier(this.p0, this.p1, this.p2, this.p3, way);
    this.r = Math.atan2(y - this.y, x - this.x) + HALF_PI;
    this.sy = Math.sin(Math.PI * way * 10);
    this.x = x;
    this.y = y;
    this.complete = this.time === this.duration;
  }

  draw(ctx: CanvasRenderingContext2D): void {
    ctx.save();
    ctx.translate(this.x, this.y);
    ctx.rotate(this.r);
    ctx.scale(1, this.sy);
    ctx.fillStyle = this.color;
    ctx.fillRect(-this.w / 2, -this.h / 2, this.w, this.h);
    ctx.restore();
  }
}

const radius = 24;

/** A pie that fills up. */
export class Loader {
  private progress = 0;

  get complete(): boolean {
    return this.progress === 1;
  }

  reset(): void {
    this.progress = 0;
  }

  update(): void {
    this.progress = Math.min(1, this.progress + 1 / 25);
  }

  draw(ctx: CanvasRenderingContext2D): void {
    ctx.fillStyle = '#000';
    ctx.beginPath();
    ctx.moveTo(0, 0);
    ctx.arc(0, 0, radius, -HALF_PI, TWO_PI * this.progress - HALF_PI);
    ctx.fill();
  }
}

/** The full pie, which swells a little and vanishes. */
export class Exploader {
  private time = 0;
  private readonly duration = 0.1;

  get complete(): boolean {
    return this.time === this.duration;
  }

  reset(): void {
    this.time = 0;
  }

  update(): void {
    this.time = Math.min(this.duration, this.time + timeStep);
  }

  draw(ctx: CanvasRenderingContext2D): void {
    const progress = inBack(this.time, 0, 1, this.duration);
    // The last step may lie a hair behind the end, and no radius is below 0.
    const left = Math.max(0, 1 - progress);
    ctx.fillStyle = '#000';
    ctx.beginPath();
    ctx.arc(0, 0, radius * left, 0, TWO_PI);
    ctx.fill();
  }
}
