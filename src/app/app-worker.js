// The service worker: Angular's, for the app's own files alone. It sends every other request anew, and that way spoils
// headers with letters beyond ASCII, such as those that name people, and holds up what it doesn't keep anyway.

// What scripts send goes past the worker from the start: a request in the last moment of a page would end with it.
self.addEventListener('install', (event) =>
  event.addRoutes?.({ condition: { requestDestination: '' }, source: 'network' }),
);

self.addEventListener('fetch', (event) => {
  const { origin, pathname } = new URL(event.request.url);
  const isOwn = origin === self.location.origin && /^\/[^/]+\.(js|css)$/.test(pathname);
  if (event.request.mode !== 'navigate' && !isOwn) event.stopImmediatePropagation();
});

self.importScripts('ngsw-worker.js');
