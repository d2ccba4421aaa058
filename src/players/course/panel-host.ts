import { isEngineType } from '@/wire/launch-data';
import { wait } from '@/wire/wait';
import { followPages } from '../shared/course-frame';
import { make } from '../shared/elements';
import type { PanelHost } from '@/notes/panel';

/** Courses of the LMS's own engine tell the panel their pages; of others it knows no places. */
export function panelHost(type: string): PanelHost {
  const header = make('div', { id: 'header_part' });
  const menu = () => header.querySelector<HTMLSelectElement>('#debug_menu');

  return {
    separator: '#@)@$#@',
    place: () => menu()?.value ?? '',
    placeLabels: { note: ' | Slide no.: ', suggestion: ' | Slide no.: ' },
    ready: isEngineType(type)
      ? new Promise<void>((resolve) => followPages(header, () => resolve()))
      : wait(1000),
    header,
  };
}
