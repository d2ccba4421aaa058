// The built client, course content and the organisations' own files.
import { strToU8, zipSync } from 'fflate';
import { createReadStream, existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { dirname, extname, join, normalize, relative, sep } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { certificatesOf } from './areas/certificates.ts';
import { uploadsOf } from './areas/file-store.ts';
import { domainByAddress, domainById, domainData } from './domain.ts';
import { certificatePage } from './pdf.ts';
import { takePrepared } from './prepared-answers.ts';

/**
 * Both folders are found from this module's own place, so the server may be started from another
 * working directory.
 */
const here = dirname(fileURLToPath(import.meta.url));
const client = join(here, '../dist');
const content = join(here, 'content');

/** Style sheets and other files of an organisation's own, by path after "assets/<id>/". */
const ownFilesOf = domainData<Record<string, string>>('files', () => ({}));
/** More of them, in a folder of content/. */
const ownFolderOf = domainData<string>('ownFolder', () => '');
/** Title, keywords and description of pages, by their route. */
const seoOf = domainData<Record<string, Record<string, string>>>('seo', () => ({}));

/**
 * Endings are keyed in lower case with their dot. An ending that is missing here gives undefined,
 * and what stands in for it is the caller's choice: sendFile falls back to octet-stream, end to
 * plain text.
 */
const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.xml': 'text/xml; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.vtt': 'text/vtt; charset=utf-8',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.pdf': 'application/pdf',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.webm': 'video/webm',
  '.zip': 'application/zip',
  '.wasm': 'application/wasm',
};
/**
 * Images other than SVG, fonts, sound, video and archives are left out because their formats are
 * compressed already, so a second pass costs time and saves next to nothing.
 */
const compressible = /^(text\/|image\/svg|application\/(json|manifest))/;

const compress = {
  br: (data: Buffer) =>
    promisify(brotliCompress)(data, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } }),
  gzip: (data: Buffer) => promisify(gzip)(data),
};
/**
 * Results stay for the life of the process and are not removed. Since the key holds the file's
 * version, an edited file gets a new entry instead of the old bytes.
 */
const compressed = new Map<string, Buffer>();

/**
 * Gives a file's compressed bytes, from the build's .br neighbour if there is one, else from
 * memory, else by compressing now. The neighbour is taken without a look at the version, so it has
 * to be rebuilt together with its file.
 */
async function smaller(file: string, version: string, encoding: 'br' | 'gzip') {
  // The build leaves the client's files compressed already.
  if (encoding === 'br' && existsSync(`${file}.br`)) return readFile(`${file}.br`);
  const key = `${encoding} ${version} ${file}`;
  const known = compressed.get(key);
  if (known) return known;
  const data = await compress[encoding](await readFile(file));
  compressed.set(key, data);
  return data;
}

/** The file behind a path, never outside the folder. */
function fileIn(folder: string, path: string) {
  // join and normalize resolve each ".." first, so the comparison sees the real target. The
  // separator in it matters: without it a sibling such as "dist-old" would pass for "dist".
  // Folders and missing files both give undefined, which lets callers chain look-ups with "??".
  const file = normalize(join(folder, path));
  const inside = file.startsWith(folder + sep) && !path.includes('\0');
  return inside && existsSync(file) && statSync(file).isFile() ? file : undefined;
}

function end(response: ServerResponse, status: number, text: string, type = types['.txt']) {
  response.writeHead(status, { 'Content-Type': type }).end(text);
}

async function sendFile(request: IncomingMessage, response: ServerResponse, file: string) {
  const { size, mtimeMs } = statSync(file);
  // Size and time of change, both in base 36, make the ETag: a file of 1296 bytes begins with
  // "100-". The quotes belong to the value, as HTTP wants them, and the same text is compared with
  // If-None-Match below.
  const version = `"${size.toString(36)}-${Math.round(mtimeMs).toString(36)}"`;
  const type = types[extname(file).toLowerCase()] ?? 'application/octet-stream';
  response.setHeader('Content-Type', type);
  response.setHeader('ETag', version);
  // A caller that has set Cache-Control already keeps its choice; answerFile relies on this for
  // launch pages and organisations' own files.
  if (!response.hasHeader('Cache-Control')) {
    // A name with a hash, such as main-AB12CD34.js, changes whenever its content does, so browsers
    // may keep it for a year. Other files are asked for again each time and mostly answered by the
    // 304 below.
    const hashed = /\/(chunk|main|styles)-[\w-]{8}\.\w+$|-[A-Z0-9]{8}\.\w+$/.test(file);
    response.setHeader(
      'Cache-Control',
      hashed ? 'public, max-age=31536000, immutable' : 'no-cache',
    );
  }
  if (request.headers['if-none-match'] === version) {
    response.writeHead(304).end();
    return;
  }

  // Up to 1000 bytes the gain isn't worth it. Vary is set even if the client accepts neither
  // encoding, so that a cache between them doesn't hand one client's form to another.
  if (compressible.test(type) && size > 1000) {
    response.setHeader('Vary', 'Accept-Encoding');
    const accepted = String(request.headers['accept-encoding'] ?? '');
    const encoding = /\bbr\b/.test(accepted)
      ? 'br'
      : /\bgzip\b/.test(accepted)
        ? 'gzip'
        : undefined;
    if (encoding) {
      const data = await smaller(file, version, encoding);
      // The length is that of the compressed bytes, and HEAD gets the same headers without them. A
      // compressed answer returns here, so a Range header counts just for files that go out as
      // they are.
      response.writeHead(200, { 'Content-Encoding': encoding, 'Content-Length': data.length });
      response.end(request.method === 'HEAD' ? undefined : data);
      return;
    }
  }

  response.setHeader('Accept-Ranges', 'bytes');
  // One range of bytes is understood. Several ranges or another unit don't match, both ends stay
  // empty and the whole file follows with 200.
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.range ?? '') ?? [];
  let [start, last, status] = [0, size - 1, 200];
  if (from || to) {
    status = 206;
    // Both ends are still text here, so "0" counts as given. Of 1000 bytes, "bytes=0-99" gives 0
    // to 99, "bytes=900-" gives 900 to 999, and "bytes=-200" means the last 200, from 800 to 999.
    start = from ? Number(from) : Math.max(0, size - Number(to));
    if (from && to) last = Math.min(last, Number(to));
    // A start behind the last byte can't be served; the 416 tells the client the real size so that
    // it can ask anew.
    if (start > last) {
      response.writeHead(416, { 'Content-Range': `bytes */${size}` }).end();
      return;
    }
    response.setHeader('Content-Range', `bytes ${start}-${last}/${size}`);
  }
  response.writeHead(status, { 'Content-Length': last - start + 1 });
  // An empty file has last = -1, which a read stream refuses as its end, so it is answered without
  // one. If reading fails later, the headers are gone already, and cutting the connection is the
  // one way left to show it.
  if (request.method === 'HEAD' || size === 0) response.end();
  else
    createReadStream(file, { start, end: last })
      .on('error', () => response.destroy())
      .pipe(response);
}

/** A lesson's folder holds what is its own; the player around it is the same for all. */
const courseFile = (path: string) =>
  fileIn(content, path) ??
  (fileIn(content, path.replace(/[^/]*$/, 'lesson.js')) &&
    fileIn(content, `package/${path.slice(path.lastIndexOf('/') + 1)}`));

/** A lesson as phones take it along: its own files and the player around it. */
function packageOf(folder: string) {
  const lesson = join(content, folder);
  if (!existsSync(join(lesson, 'lesson.js'))) return undefined;
  // The player's files come first and the lesson's second: of two entries with one name
  // fromEntries keeps the later, so the lesson's own file wins, as it does in courseFile.
  const files = [join(content, 'package'), lesson].flatMap((from) =>
    readdirSync(from).map((name) => [name, new Uint8Array(readFileSync(join(from, name)))]),
  );
  return zipSync(Object.fromEntries(files) as Record<string, Uint8Array>);
}

/** Pages that the LMS itself serves beside the client, and where they lead. */
const serverPages: Record<string, string> = {
  '/logout.aspx': '/logout',
  '/login.aspx': '/login',
  '/autologin.aspx': '/login',
  '/thirdpartylogin.aspx': '/login',
};

/** What the client's pages may load and run, by page: the build leaves it beside them. */
function policyOf(file: string) {
  // Read anew for each page, so a fresh build counts without a restart. Pages are keyed by path
  // without ".html"; one that isn't listed gets the "*" entry.
  const policies = fileIn(client, 'content-security-policy.json');
  if (!policies) return '';
  const known = JSON.parse(readFileSync(policies, 'utf8')) as Record<string, string>;
  const page = relative(client, file).replace(/\.html$/, '');
  return known[page] ?? known['*'] ?? '';
}

/** Answers everything outside the API. */
export async function answerFile(request: IncomingMessage, response: ServerResponse, path: string) {
  if (request.method !== 'GET' && request.method !== 'HEAD') {
    end(response, 405, 'Only the API takes this method.');
    return;
  }
  const asked = domainByAddress(request.headers.host);
  const prepared = asked && takePrepared(asked, request.method, path);
  // A prepared answer with neither a body nor an error status just delays: {late: 500} waits half
  // a second and the usual file follows, while {status: 404} ends here with an empty text.
  if (prepared?.late) await sleep(prepared.late);
  if (prepared && ('body' in prepared || (prepared.status ?? 200) >= 400)) {
    const type = prepared.type ?? types[extname(path)];
    response.setHeader('Cache-Control', 'no-store');
    end(response, prepared.status ?? 200, String(prepared.body ?? ''), type);
    return;
  }
  if (path.toLowerCase() === '/shareresponse.aspx') {
    // Single sign-on ends here; the window that opened it reads the address.
    end(response, 200, 'You can close this window.');
    return;
  }
  // Looked up in lower case, so "/Login.aspx" is found too.
  const serverPage = serverPages[path.toLowerCase()];
  if (serverPage) {
    response.writeHead(302, { Location: serverPage }).end();
    return;
  }
  const packed = /^\/assets\/(\d+)\.zip$/.exec(path);
  // An unknown id doesn't end the request here; it goes on to the client's own files and gets its
  // 404 there.
  const packedOwner = packed && domainById(packed[1]);
  if (packedOwner) {
    const files = Object.entries(ownFilesOf(packedOwner)).map(([name, text]) => [
      name,
      strToU8(text),
    ]);
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.writeHead(200, { 'Content-Type': types['.zip'] });
    response.end(zipSync(Object.fromEntries(files) as Record<string, Uint8Array>));
    return;
  }
  const ownFile = /^\/assets\/(\d+)\/(.+)$/.exec(path);
  const owner = ownFile && domainById(ownFile[1]);
  if (owner) {
    const name = ownFile[2] ?? '';
    // A style sheet that the organisation lacks is answered as an empty one, not as 404. Other
    // names stay undefined, which sends them on to the folder.
    const text = ownFilesOf(owner)[name] ?? (/\.css$/.test(name) ? '' : undefined);
    const folder = ownFolderOf(owner);
    const file = folder && text === undefined && fileIn(join(content, folder), name);
    // Set before sendFile, so that a name which looks hashed isn't kept for a year: a test may
    // change these files at any time.
    response.setHeader('Cache-Control', 'no-cache');
    if (file) await sendFile(request, response, file);
    else if (text === undefined) end(response, 404, `${path} is not here.`);
    else end(response, 200, text, types[extname(name)]);
    return;
  }
  // Here the address stands in the path, not in the Host header, so the organisation described may
  // be another than the one asked.
  const [, host] = /^\/assets\/client\/(.+)\/seo\.json$/.exec(path) ?? [];
  const described = host && domainByAddress(host);
  if (described) {
    end(response, 200, JSON.stringify(seoOf(described)), types['.json']);
    return;
  }
  if (path.startsWith('/Certificates/')) {
    const domain = domainByAddress(request.headers.host);
    // The PDF isn't stored: its lines are looked up by the exact path and drawn at each request.
    const found = domain && certificatesOf(domain).find(({ file }) => file === path);
    if (!found) end(response, 404, `${path} is not here.`);
    else
      response.writeHead(200, { 'Content-Type': types['.pdf'] }).end(certificatePage(found.lines));
    return;
  }
  const upload = asked && uploadsOf(asked)[path];
  // Compared with undefined because an upload may be empty, and that is still a file to answer.
  // Uploads are kept as base64 text.
  if (upload !== undefined) {
    const type = types[extname(path).toLowerCase()] ?? 'application/octet-stream';
    // What else people upload could act as whoever opens it.
    const isShown = /^image\/(?!svg)|pdf$/.test(type);
    // PNG and PDF open in the browser; SVG, HTML and unknown endings come as a download.
    if (!isShown) response.setHeader('Content-Disposition', 'attachment');
    response.writeHead(200, { 'Content-Type': type });
    response.end(Buffer.from(upload, 'base64'));
    return;
  }
  // A phone's app asks from an address of its own.
  response.setHeader('Access-Control-Allow-Origin', '*');
  // A folder named after the course, so that each course has its own.
  const [, folder] = /^\/Packages\/([\w-]+)-\d+\/package\.zip$/.exec(path) ?? [];
  // The number at the end is dropped: "/Packages/Intro-12/package.zip" packs the folder "Intro".
  // Without a lesson there, the path goes on to the client's files.
  const lesson = folder && packageOf(folder);
  if (lesson) {
    response.writeHead(200, { 'Content-Type': types['.zip'], 'Content-Length': lesson.length });
    response.end(lesson);
    return;
  }
  // "/Courses/Intro/a.js" gives "Intro/a.js", but the look-ahead keeps the engine's folder in the
  // result, as its files lie under that name in content/.
  const [, course] = /^\/(?:Courses\/|(?=Plomtic_Engine\/))(.+)$/.exec(path) ?? [];
  if (course) {
    const file = courseFile(course);
    response.setHeader('Permissions-Policy', 'unload=(self)');
    if (file) await sendFile(request, response, file);
    else end(response, 404, `${path} is not here.`);
    return;
  }

  // A launch page is a page of its own, named without its ending.
  const file = fileIn(client, path) ?? fileIn(client, `${path}.html`);
  // The index page is left to the last branch even when asked for by name, so it has one set of
  // headers whichever address led to it.
  if (file && file !== join(client, 'index.html')) {
    if (file.endsWith('.html')) {
      response.setHeader('Content-Security-Policy', policyOf(file));
      response.setHeader('Cache-Control', 'no-store');
      response.setHeader('Permissions-Policy', 'unload=(self)');
    }
    await sendFile(request, response, file);
  } else if (path.startsWith('/assets/')) {
    // A missing asset must not fall through to the index page, or a script or image would get HTML
    // with status 200.
    end(response, 404, `${path} is not here.`);
  } else {
    // Other paths are taken for routes of the client, which reads the address itself once the
    // index page has loaded.
    const index = fileIn(client, 'index.html');
    if (!index) {
      end(response, 503, 'The client is not built yet. Run: npm run build');
      return;
    }
    response.setHeader('Content-Security-Policy', policyOf(index));
    await sendFile(request, response, index);
  }
}
