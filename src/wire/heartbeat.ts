/** Calls back every second, in a hidden tab too, where a page's own timers slow down to a minute. */
export function everySecond(callback: () => void): void {
  const pageTimer = () => setInterval(callback, 1000);
  try {
    const script = new Blob(['setInterval(() => postMessage(0), 1000)'], {
      type: 'text/javascript',
    });
    const worker = new Worker(URL.createObjectURL(script));
    worker.onmessage = callback;
    worker.onerror = pageTimer;
  } catch {
    pageTimer();
  }
}
