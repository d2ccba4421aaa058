// Serves the stand-in device's files to the page, as the phone's web view serves the phone's.
const types = {
  css: 'text/css',
  htm: 'text/html',
  html: 'text/html',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  js: 'text/javascript',
  json: 'application/json',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  pdf: 'application/pdf',
  png: 'image/png',
  svg: 'image/svg+xml',
};

const database = () =>
  new Promise((resolve, reject) => {
    const request = indexedDB.open('device-files', 1);
    // Whichever of page and worker opens the database first creates the store, so name, version
    // and store must agree with BrowserStore.
    request.onupgradeneeded = () => request.result.createObjectStore('files');
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

async function fileAt(path) {
  const files = (await database()).transaction('files').objectStore('files');
  return new Promise((resolve, reject) => {
    const request = files.get(path);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

async function answer(request) {
  // The store's keys are plain text: "/device-files/data/a%20b.txt" looks up "data/a b.txt".
  const path = decodeURIComponent(new URL(request.url).pathname.slice('/device-files/'.length));
  const content = await fileAt(path);
  // Covers a missing path as well as a folder, which is stored as null.
  if (!content) return new Response('There is no such file.', { status: 404 });
  const type = types[path.split('.').pop().toLowerCase()] ?? 'application/octet-stream';
  const file = new Blob([content]);
  const headers = { 'Content-Type': type, 'Accept-Ranges': 'bytes' };
  // Takes a single range with a start; other forms get the whole file. Of 1000 bytes, "bytes=500-"
  // gives 500 to 999.
  const range = /^bytes=(\d+)-(\d*)$/.exec(request.headers.get('Range') ?? '');
  if (!range) return new Response(file, { headers });
  const [from, to] = [Number(range[1]), Number(range[2] || file.size - 1)];
  headers['Content-Range'] = `bytes ${from}-${to}/${file.size}`;
  // The end of a range is inclusive but that of slice is not, hence the 1.
  return new Response(file.slice(from, to + 1), { status: 206, headers });
}

// Together with claim below, this lets a new worker serve pages that are already open, without a
// reload.
self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('fetch', (event) => {
  // Requests for other paths get no answer here and take their usual way.
  if (new URL(event.request.url).pathname.startsWith('/device-files/')) {
    event.respondWith(answer(event.request));
  }
});
