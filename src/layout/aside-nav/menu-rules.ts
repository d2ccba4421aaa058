import type { AdminModuleEntry, UserModuleEntry } from '@/core/common/replies';

/** One line of the menu. */
export interface MenuEntry {
  id: string;
  /** Translation key. */
  label: string;
  path: string;
  /** What the search in the menu finds it by. */
  title?: string;
  /** Style class of the sign, from the server. */
  iconClass: string;
  /** Address of a picture, for administrators' entries. */
  image?: string;
}

const isHidden = (name: string): boolean => ['NO MENU', 'SUPPORT'].includes(name.toUpperCase());

export function userMenu(
  modules: UserModuleEntry[],
  setting: { hasScanner: boolean; domainUrl: string },
): MenuEntry[] {
  const open = modules.filter(({ Name, type }) => !isHidden(Name) && type !== 'TAB');
  const others = open.filter(({ Name }) => Name.toUpperCase() !== 'QRCODESCANNER');
  // Whoever has nothing but the scanner uses it with the camera of a computer, too.
  return (setting.hasScanner || !others.length ? open : others).map(
    ({ Name, title, path, iconClass }) => ({
      id: `MENU_${Name}`,
      label:
        Name === 'CLASSROOMTRAINING' && setting.domainUrl.includes('vqo')
          ? 'INSTRUCTORLEDTRAINING'
          : Name,
      path,
      title,
      iconClass: iconClass ?? '',
    }),
  );
}

export function adminMenu(modules: AdminModuleEntry[], hasScanner: boolean): MenuEntry[] {
  return modules
    .filter(({ Name, Parent_ID }) => !isHidden(Name) && String(Parent_ID) === '0')
    .filter(({ Name }) => hasScanner || Name.toUpperCase() !== 'QRCODESCANNER')
    .map(({ Name, Ref_MenuStructure_ID, ImagePath }) => ({
      id: `MENU_${Ref_MenuStructure_ID}`,
      label: Name,
      path: `admin/subpagelist/${Ref_MenuStructure_ID}`,
      iconClass: '',
      image: `//${ImagePath.replace(/^(https?:)?\/\//, '')}`,
    }));
}

export const titled = (entries: MenuEntry[], text: string): MenuEntry[] =>
  text ? entries.filter(({ title }) => title?.toLowerCase().includes(text.toLowerCase())) : entries;

/** Reports have an old and a new page. */
export const targetOf = (path: string, reportMode: string): string =>
  /^\/?report$/.test(path) && reportMode !== 'Old' ? 'userreport' : path;
