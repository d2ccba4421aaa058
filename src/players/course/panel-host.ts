import { isEngineType } from '../shared/addresses';
import { copyPageMenu, course, showPageInMenu } from '../shared/course-frame';
import { make } from '../shared/elements';
import { type PanelHost, wait } from '../shared/panel';

const pause = 1000;

/** Courses of the LMS's own engine tell the panel their pages; of others it knows no places. */
export function panelHost(type: string): PanelHost {
  const isEngine = isEngineType(type);
  const header = make('div', { id: 'header_part' });
  const menu = () => header.querySelector<HTMLSelectElement>('#debug_menu');

  async function firstPage(): Promise<void> {
    while (!course()?.currentPageNo) await wait(pause);
    copyPageMenu(header);
    void follow();
  }

  async function follow(): Promise<void> {
    let shown: unknown;
    for (let page = course()?.currentPageNo; page !== undefined; page = course()?.currentPageNo) {
      if (page !== shown) showPageInMenu(page);
      shown = page;
      await wait(pause);
    }
  }

  return {
    separator: '#@)@$#@',
    place: () => menu()?.value ?? '',
    placeLabels: { note: ' | Slide no.: ', suggestion: ' | Slide no.: ' },
    ready: isEngine ? firstPage() : wait(pause),
    header,
  };
}
