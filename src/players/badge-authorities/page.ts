// What the picker finds in its host's page.

export type Id = string | number;

/** Holds every block; it stands there once the document is ready. */
export const container = (): HTMLElement | null => document.querySelector('.Main');

export const inContainer = <T extends HTMLElement>(selector: string): T[] => [
  ...(container()?.querySelectorAll<T>(selector) ?? []),
];

/** All that belongs to a master, in the whole page or a part of it. */
export const ofMaster = (id: Id, within: Document | HTMLElement = document): HTMLElement[] =>
  [...within.getElementsByClassName(`dvMaster_${id}`)] as HTMLElement[];

/** A read-only block stands in a field set of its own. */
export const wholeOf = (block: HTMLElement): HTMLElement =>
  block.parentElement?.matches('fieldset.authority-locked') ? block.parentElement : block;

export const removeMaster = (id: Id): void => {
  for (const element of ofMaster(id)) wholeOf(element).remove();
};

export const isTicked = (id: string): boolean =>
  (document.getElementById(id) as HTMLInputElement | null)?.checked === true;

export function tick(id: string): void {
  const box = document.getElementById(id) as HTMLInputElement | null;
  if (box) box.checked = true;
}

/** "treeDemo_12_5" and "select_12" belong to master 12. */
export const masterOf = (elementId: string): string => elementId.split('_')[1] ?? '';

export const optionsOf = (list: HTMLSelectElement): HTMLOptionElement[] => [...list.options];
export const chosenIn = (list: HTMLSelectElement): HTMLOptionElement[] => [...list.selectedOptions];
