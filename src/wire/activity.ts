const signs = [
  'pointerdown',
  'pointermove',
  'keydown',
  // Voice control and switches press and write without a mouse or a key.
  'click',
  'input',
  'wheel',
  'scroll',
  'touchmove',
  // A film or a sound that plays.
  'timeupdate',
];

/**
 * Tells the learner's input in a window and in the frames that content runs in. Those of another origin
 * can not be watched.
 */
export function watchInput(target: Window, tell: () => void): void {
  const watchFrame = (frame: EventTarget | null) => {
    const content = (frame as Partial<HTMLIFrameElement> | null)?.contentWindow;
    if (content) watchInput(content, tell);
  };
  try {
    for (const sign of signs) {
      target.addEventListener(sign, tell, { capture: true, passive: true });
    }
    target.document.addEventListener('load', ({ target: frame }) => watchFrame(frame), true);
    target.document.querySelectorAll('iframe, frame').forEach(watchFrame);
  } catch {
    // Content from elsewhere.
  }
}
