// Each block's "Select All" box and its items keep in step.
import { masterOf, optionsOf } from './page';
import { treeIn } from './tree';

/** A list's own box was clicked. The masters that depend on it stay as they are. */
export function setAllListBoxItemSelected(box: HTMLInputElement): void {
  const block = box.parentElement?.parentElement?.parentElement;
  const list = block?.querySelector<HTMLSelectElement>('.lstSelect');
  if (list) selectAll(list, box.checked);
}

export function setAllcheckboxSelectedforListBox(list: HTMLSelectElement): void {
  const box = list.parentElement?.querySelector<HTMLInputElement>('.selectAll');
  const others = optionsOf(list).filter(({ text }) => text !== 'NA');
  if (box) box.checked = others.every(({ selected }) => selected);
}

export function setAlltreeviewCheckBox(box: HTMLInputElement): void {
  for (const mark of box.parentElement?.querySelectorAll('.chk') ?? []) {
    mark.classList.toggle('checkbox_true_full', box.checked);
    mark.classList.toggle('checkbox_true_part', box.checked);
    mark.classList.toggle('checkbox_false_full', !box.checked);
  }
}

export function setSelectAllCheckBox(treeId: string): void {
  const box = document.getElementById(`selectAll_${masterOf(treeId)}`) as HTMLInputElement | null;
  const nodes = [...(document.getElementById(treeId)?.querySelectorAll('li') ?? [])];
  const isOpen = (node: Element) =>
    node.textContent !== 'NA' && node.querySelector('.checkbox_false_full') !== null;
  if (box) box.checked = !nodes.some(isOpen);
}

/** Any "Select All" box has changed. A list that was saved before takes its dependants along. */
export function onSelectAllChange(box: HTMLInputElement): void {
  const holder = box.parentElement?.parentElement;
  const list = holder?.classList.contains('dvMasterList')
    ? holder.querySelector<HTMLSelectElement>('.lstSelect')
    : null;
  if (list) {
    selectAll(list, box.checked);
    list.dispatchEvent(new Event('change', { bubbles: true }));
    return;
  }
  const nodes = box.closest('.Sequenceloop')?.querySelector('.authority-nodes');
  treeIn(nodes?.id ?? '')?.checkAll(box.checked);
}

function selectAll(list: HTMLSelectElement, isSelected: boolean): void {
  for (const option of optionsOf(list)) option.selected = isSelected;
}
