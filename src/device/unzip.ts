import { Inflate } from 'fflate';
import type { DeviceFiles } from './device';

/** So much is unpacked in one go: the page answers in between. */
const atOnce = 256 * 1024;
const longestPause = 20;

interface Entry {
  name: string;
  isPacked: boolean;
  data: Uint8Array<ArrayBuffer>;
  size: number;
}

/** Unpacks an archive that lies on the device. Gives 0 when everything is in place, else -1. */
export async function unzip(
  files: Pick<DeviceFiles, 'readBytes' | 'write' | 'makeFolder'>,
  archive: string,
  folder: string,
): Promise<number> {
  try {
    const entries = entriesOf(await files.readBytes(archive));
    const target = folder.replace(/\/*$/, '/');
    await files.makeFolder(target);
    for (const entry of entries) {
      // Some archives separate folders as Windows does.
      const path = entry.name.replaceAll('\\', '/').replace(/^\/+/, '');
      if (path.endsWith('/')) await files.makeFolder(target + path);
      else await files.write(target + path, await contentOf(entry));
    }
    return 0;
  } catch (error) {
    console.error('The archive could not be unpacked.', error);
    return -1;
  }
}

const signs = { directoryEnd: 0x06054b50, entry: 0x02014b50, file: 0x04034b50 };

const utf8 = new TextDecoder('utf-8', { fatal: true });
/** The upper half of code page 437, in which archives name files unless they do so in UTF-8. */
const letters = [
  ...'ÇüéâäàåçêëèïîìÄÅÉæÆôöòûùÿÖÜ¢£¥₧ƒáíóúñÑªº¿⌐¬½¼¡«»░▒▓│┤╡╢╖╕╣║╗╝╜╛┐└┴┬├─┼╞╟╚╔╩╦╠═╬╧╨╤╥╙╘╒╓╫╪┘┌█▄▌▐▀',
  ...'αßΓπΣσµτΦΘΩδ∞φε∩≡±≥≤⌠⌡÷≈°∙·√ⁿ²■\u00a0',
];

/** Macs write UTF-8 and don't say so. */
function nameFrom(bytes: Uint8Array<ArrayBuffer>): string {
  try {
    return utf8.decode(bytes);
  } catch {
    return Array.from(bytes, (byte) => letters[byte - 128] ?? String.fromCharCode(byte)).join('');
  }
}

/** What the directory at the archive's end names. Fails on an archive that is cut off or no archive. */
function entriesOf(archive: Uint8Array<ArrayBuffer>): Entry[] {
  const view = new DataView(archive.buffer, archive.byteOffset, archive.byteLength);
  const short = (at: number) => view.getUint16(at, true);
  const long = (at: number) => view.getUint32(at, true);
  const expect = (sign: number, at: number) => {
    if (long(at) !== sign) throw new Error('The archive is damaged.');
  };

  let end = archive.length - 22;
  // A comment may follow.
  while (end > 0 && long(end) !== signs.directoryEnd) end--;
  expect(signs.directoryEnd, end);
  const entries: Entry[] = [];
  for (let at = long(end + 16), left = short(end + 10); left > 0; left--) {
    expect(signs.entry, at);
    const [flags, method, nameLength] = [short(at + 8), short(at + 10), short(at + 28)];
    const file = long(at + 42);
    expect(signs.file, file);
    if (flags & 1 || ![0, 8].includes(method)) throw new Error('The archive is locked or unusual.');
    const start = file + 30 + short(file + 26) + short(file + 28);
    entries.push({
      name: nameFrom(archive.subarray(at + 46, at + 46 + nameLength)),
      isPacked: method === 8,
      data: archive.subarray(start, start + long(at + 20)),
      size: long(at + 24),
    });
    at += 46 + nameLength + short(at + 30) + short(at + 32);
  }
  return entries;
}

let workingSince = 0;

/** Lets the page answer when it has waited long enough. */
async function breathe(): Promise<void> {
  if (performance.now() - workingSince < longestPause) return;
  await new Promise((resolve) => setTimeout(resolve));
  workingSince = performance.now();
}

async function contentOf({ name, isPacked, data, size }: Entry): Promise<Uint8Array<ArrayBuffer>> {
  await breathe();
  const content = isPacked ? new Uint8Array(size) : data;
  let length = isPacked ? 0 : data.length;
  const inflate = new Inflate((piece) => {
    content.set(piece, length);
    length += piece.length;
  });
  for (let at = 0; isPacked && at < data.length; at += atOnce) {
    inflate.push(data.subarray(at, at + atOnce), at + atOnce >= data.length);
    await breathe();
  }
  if (length !== size) throw new Error(`${name} is damaged.`);
  return content;
}
