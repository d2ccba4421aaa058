/**
 * The app's worker keeps the app's files, and a script that ran once on this site may have changed them: the next
 * person must get them from the server. True when there was such a worker, which this page may still come from.
 */
export async function dropWorker(): Promise<boolean> {
  const worker = await navigator.serviceWorker?.getRegistration('/');
  if (!worker) return false;
  const isGone = await worker.unregister();
  const kept = (await caches.keys()).filter((name) => name.startsWith('ngsw:'));
  await Promise.all(kept.map((name) => caches.delete(name)));
  return isGone;
}
