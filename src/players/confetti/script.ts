// A celebration for any page that has a canvas "drawing_canvas" and calls startConfettiAnimation():
// a pie fills up and bursts into falling confetti, again and again.
import type { Point } from './motion';
import { Particle, Pie } from './shapes';

declare global {
  interface Window {
    startConfettiAnimation?: () => void;
  }
}

const pieces = 450;

let ctx: CanvasRenderingContext2D | null = null;
let particles: Particle[] = [];
/**
 * Set once and never cleared: it only tells that the loop runs, so a further start renews canvas
 * and pieces but adds no second loop.
 */
let requestId: number | undefined;

const pie = new Pie();

function initDrawingCanvas(canvas: HTMLCanvasElement): void {
  canvas.width = innerWidth <= 425 ? 600 : innerWidth <= 768 ? 1000 : 1300;
  canvas.height = 700;
  ctx = canvas.getContext('2d');
  createParticles(canvas);
}

function createParticles({ width, height }: HTMLCanvasElement): void {
  const anywhere = (): Point => ({ x: Math.random() * width, y: Math.random() * height });
  particles = Array.from({ length: pieces }, () => {
    const start = { x: width * 0.5, y: height * 0.2 };
    // Ends 64 below the edge, at 764 for a height of 700, where no part of a piece is seen.
    const end = { x: Math.random() * width, y: height + 64 };
    return new Particle(start, anywhere(), anywhere(), end);
  });
}

function loop(): void {
  if (ctx) drawFrame(ctx);
  requestAnimationFrame(loop);
}

function drawFrame(ctx: CanvasRenderingContext2D): void {
  // Read before the update, so the pie's last frame is still drawn as pie and the confetti begins
  // a frame later.
  const isBurst = pie.complete;
  const shown = isBurst ? particles : [pie];
  ctx.clearRect(0, 0, ctx.canvas.width, ctx.canvas.height);
  for (const shape of shown) {
    shape.update();
    shape.draw(ctx);
  }
  // Pieces that have landed are still updated and drawn until the slowest is done; then pie and
  // pieces start anew together.
  if (!isBurst || !particles.every(({ complete }) => complete)) return;
  pie.reset();
  createParticles(ctx.canvas);
}

window.startConfettiAnimation = () => {
  const canvas = document.getElementById('drawing_canvas');
  if (!(canvas instanceof HTMLCanvasElement)) return;
  initDrawingCanvas(canvas);
  requestId ??= requestAnimationFrame(loop);
};
