/** Does the server give out the app's files? Nobody waits for long to be signed out. */
const serverAnswers = () =>
  fetch('/index.html', { cache: 'no-store', signal: AbortSignal.timeout(5000) }).then(
    ({ ok }) => ok,
    () => false,
  );

/**
 * The app's worker keeps the app's files, and a script that ran once on this site may have changed them: the next
 * person must get them from the server. True when there was such a worker, which this page may still come from.
 * Without the server its files are all there is, and stay.
 */
export async function dropWorker(): Promise<boolean> {
  const worker = await navigator.serviceWorker?.getRegistration('/');
  if (!worker || !(await serverAnswers())) return false;
  const isGone = await worker.unregister();
  const kept = (await caches.keys()).filter((name) => name.startsWith('ngsw:'));
  await Promise.all(kept.map((name) => caches.delete(name)));
  return isGone;
}
