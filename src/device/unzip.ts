import { unzipSync, type UnzipFileInfo } from 'fflate';
import type { DeviceFiles } from './device';

/** So much is unpacked at once: the page stays alive, and a large package fits into memory. */
const atOnce = 8_000_000;

/** Unpacks an archive that lies on the device. Gives 0 when everything is in place, else -1. */
export async function unzip(
  files: Pick<DeviceFiles, 'readBytes' | 'write' | 'makeFolder'>,
  archive: string,
  folder: string,
): Promise<number> {
  try {
    const bytes = await files.readBytes(archive);
    const target = folder.replace(/\/*$/, '/');
    await files.makeFolder(target);
    for (const portion of portionsOf(bytes)) {
      const unpacked = unzipSync(bytes, { filter: ({ name }) => portion.has(name) });
      for (const [name, content] of Object.entries(unpacked)) {
        // Some archives separate folders as Windows does.
        const path = name.replaceAll('\\', '/').replace(/^\/+/, '');
        if (path.endsWith('/')) await files.makeFolder(target + path);
        else await files.write(target + path, content as Uint8Array<ArrayBuffer>);
      }
    }
    return 0;
  } catch (error) {
    console.error('The archive could not be unpacked.', error);
    return -1;
  }
}

function portionsOf(archive: Uint8Array): Set<string>[] {
  const entries: UnzipFileInfo[] = [];
  unzipSync(archive, { filter: (entry) => entries.push(entry) < 0 });
  const portions: Set<string>[] = [];
  let size = atOnce;
  for (const { name, originalSize } of entries) {
    if (size + originalSize > atOnce) {
      portions.push(new Set());
      size = 0;
    }
    portions.at(-1)?.add(name);
    size += originalSize;
  }
  return portions;
}
