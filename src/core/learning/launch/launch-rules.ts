import { environment } from '@/environments/environment';
import { behindHost, isPicture } from '@/wire/file-kinds';
import { courseType, isInteractive } from '@/wire/launch-data';
import { secTOhhmmss } from '@/wire/times';
import { withQuery } from '@/core/server/query';

export type Opening = 'link' | 'document viewer' | 'pdf' | 'launch page';

/** How content opens. A "link" is for the browser itself: so is a file that no player of ours can show. */
export function openingOf(type: string, address: string): Opening {
  if (type === 'DIRECTLINKEDCOURSE') return 'link';
  if (isInteractive(type)) return 'launch page';
  const path = behindHost(address).toLowerCase();
  if (/\.(doc|xls|ppt)/.test(path)) return 'document viewer';
  if (path.includes('.pdf')) return 'pdf';
  return type === 'SINGLEFILECOURSE' && address && !isPicture(address) ? 'link' : 'launch page';
}

/** The outside page that shows office documents; without one the document opens as it is. */
export function documentViewerAddress(content: string): string {
  const { documentViewer } = environment.outsideServices;
  return documentViewer ? withQuery(documentViewer, { url: content }) : content;
}

/** A sound or a film. */
export const isMedia = (type: string | null | undefined): boolean =>
  ['AUDIOCOURSE', 'VIDEOCOURSE'].includes(courseType(type));

export const isFile = (type: string | null | undefined): boolean =>
  isMedia(type) || courseType(type) === 'SINGLEFILECOURSE';

export const msToHMS = (milliseconds: number): string => secTOhhmmss(milliseconds / 1000);

/** What content is meant to take, as the server takes a time. */
export const plannedTime = (minutes: unknown): string => msToHMS((Number(minutes) || 0) * 60_000);

/** In pixels. What lacks takes the place that the screen has. */
export interface WindowSize {
  width?: number | string | null;
  height?: number | string | null;
}

export function windowFeatures(
  size: WindowSize,
  screen: { width: number; height: number },
): string {
  const width = size.width ? `${size.width}px` : screen.width;
  const height = size.height ? `${size.height}px` : screen.height - 100;
  return (
    'toolbar=no, location=no, directories=no, status=no, menubar=no,navigationbar=no, ' +
    `scrollbars=Yes, resizable=Yes, copyhistory=no, width=${width}, height=${height}, top=0, left=0`
  );
}
