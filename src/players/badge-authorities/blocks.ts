// One block for each master, a list or a tree, in the order of their sequence numbers.
import { make } from '@/notes/elements';
import { container, type Id, inContainer, ofMaster, tick, wholeOf } from './page';
import {
  setAllcheckboxSelectedforListBox,
  setAllListBoxItemSelected,
  setAlltreeviewCheckBox,
} from './select-all';
import { type AuthorityItem, CheckTree } from './tree';

/** A master that depends on another one, as the server sends it after a change there. */
export interface ChildMasterRecord {
  id: Id;
  MasterName: string;
  sequence: number;
  typeOfView: string;
  /**
   * When one choice triggers a rebuild, a tree that arrives without this stays as it is, while a
   * list without it is removed. An empty array removes either.
   */
  lstAuthority?: AuthorityItem[];
}

export interface MasterAccessSettings {
  allMasterAccess?: boolean;
  selfAccess?: boolean;
  visibleInReportData?: boolean;
  visibleInReportFilter?: boolean;
}

type Items = readonly AuthorityItem[] | null | undefined;

const isNotApplicable = ({ name }: AuthorityItem) => name === 'NA';

/**
 * Builds nothing for missing or empty items, so such a master gets no block at all. The tree's id
 * must keep the master's id between its first two underscores, because masterOf reads it from
 * there.
 */
export function createTreeForAuthority(id: Id, name: string, sequence: number, items: Items): void {
  if (!items?.length) return;
  window.zNodes = items;
  createhtmlForTree(items, id, `treeDemo_${id}`, name, sequence);
}

export function createListForAuthority(id: Id, name: string, sequence: number, items: Items): void {
  if (!items?.length) return;
  const block = blockOf(id, sequence, 'dvMasterList Master col-md-6');
  // False makes listOf ignore `checked`, so a new list starts with nothing chosen even if the
  // server marks items.
  const list = listOf(id, items, false);
  const all = selectAllOf(id, setAllListBoxItemSelected);
  block.append(nameOf(id, name), all, list, requiredMessage());
  place(id, sequence, block, items, true);
}

/** With the saved choices. */
export function createListForAuthorityOnEdit(
  id: Id,
  name: string,
  sequence: number,
  items: Items,
): void {
  if (!items?.length) return;
  const block = blockOf(id, sequence, 'dvMasterList Master');
  block.style.border = '1px solid gray';
  // Without a click handler, this box leaves the work to onSelectAllChange, which also sends the
  // list's change event and so updates dependent masters.
  block.append(nameOf(id, name), selectAllOf(id), listOf(id, items, true), requiredMessage());
  const whole = make('fieldset', { className: 'authority-locked', disabled: true });
  // Appending moves the block into the disabled field set. wholeOf then returns that field set as
  // the thing to place, or the bare block when the flag is not 1.
  if (window.flag === 1) whole.append(block);
  place(id, sequence, wholeOf(block), items);
}

/** With the saved choices, after a change in a master that this one depends on. */
export function createhtmlForList(
  id: Id,
  name: string,
  sequence: number,
  items: Items,
  access?: MasterAccessSettings | null,
  modify?: Id | null,
): void {
  if (!items?.length) return;
  const block = blockOf(id, sequence, 'dvMasterList Master col-md-6');
  const all = selectAllOf(id, setAllListBoxItemSelected);
  block.append(nameOf(id, name), all, make('br'), listOf(id, items, true));
  // Placing comes before the ticks below, because tick finds boxes by id in the document and does
  // nothing for a block that is still detached.
  place(id, sequence, block, items);
  if (items.every(({ checked }) => checked)) tick(`selectAll_${id}`);

  const none = items.find(isNotApplicable);
  const noneBox = document.getElementById(`chk_NA_${id}`) as HTMLInputElement | null;
  // The host's box carries the id of the "NA" item, or 0 when the items have none.
  if (noneBox) noneBox.value = String(none?.id ?? 0);
  // Compared as text, so both the number 1 and the string "1" count.
  if (String(modify) === '1' && none?.checked) tick(`chk_NA_${id}`);
  if (access?.allMasterAccess) tick(`allMaster_${id}`);
  if (access?.selfAccess) tick(`self_${id}`);
  if (access?.visibleInReportData) tick(`chkData_${id}`);
  if (access?.visibleInReportFilter) tick(`chk_${id}`);
}

export function createhtmlForTree(
  master: ChildMasterRecord | readonly AuthorityItem[],
  id: Id,
  treeId: string,
  name: string,
  sequence: number,
): void {
  // An array has no `typeOfView`, so this tells a server record from plain items. A record without
  // items is drawn as an empty tree.
  const items = 'typeOfView' in master ? (master.lstAuthority ?? []) : master;
  // Empties the elements of this master but leaves them standing, so that place can put the block
  // into the first one when the container holds no other block.
  for (const element of ofMaster(id, container() ?? document)) element.replaceChildren();
  const block = blockOf(id, sequence, 'Master col-md-6');
  const nodes = make('ul', { id: treeId, className: 'authority-nodes', ariaLabel: name });
  if (window.flag === 1) {
    nodes.inert = true;
    nodes.style.cssText = 'pointer-events: none; opacity: 0.6';
  }
  const label = nameOf(id, name);
  // Assigning className replaces what nameOf set, so lblMasterName is repeated here; blocksNamed
  // finds masters through it.
  label.className = `${id} lblMasterName`;
  const frame = make('div', { className: 'authority-tree left' }, nodes);
  block.append(label, selectAllOf(id, setAlltreeviewCheckBox), frame, requiredMessage());
  place(id, sequence, block, items, true);
  // The arrow looks up window.setting at each tick, so a handler that the host puts there later is
  // used for trees already drawn.
  new CheckTree(nodes, items, (...change) => window.setting.onCheck(...change));
}

/** Puts a block among the others; true when there are none, and its maker has to. */
export function getIsHigherSequence(_id: Id, sequence: number, markup: Node | string): boolean {
  const blocks = inContainer('.Sequenceloop');
  const last = blocks.at(-1);
  if (!last) return true;
  const block =
    typeof markup === 'string' ? document.createRange().createContextualFragment(markup) : markup;
  const sequenceOf = ({ classList }: HTMLElement) => Number(classList[1]?.replace('Sequence_', ''));
  // With blocks 1, 3 and 5, number 2 finds 1 as the last lower one and goes after it. Number 0
  // finds no lower one and goes before 1. Where all numbers are equal there is neither, and the
  // block goes after the last.
  const lower = blocks.filter((one) => sequenceOf(one) < sequence).at(-1);
  const higher = blocks.find((one) => sequenceOf(one) > sequence);
  if (!lower && higher) wholeOf(higher).before(block);
  else wholeOf(lower ?? last).after(block);
  return false;
}

/**
 * Adds the block itself only when getIsHigherSequence found no others to sort it among. With
 * `fillsPlace`, that first block goes inside an element the container already has for the master,
 * replacing its content.
 */
function place(id: Id, sequence: number, block: HTMLElement, items: Items, fillsPlace = false) {
  if (getIsHigherSequence(id, sequence, block)) {
    const main = container();
    const kept = fillsPlace && main ? ofMaster(id, main)[0] : undefined;
    if (kept) kept.replaceChildren(block);
    else main?.append(block);
  }
  const look = items?.[0]?.isPrimary ? 'Primary' : 'Secondary';
  // Elements come in document order, so a block inside a kept element of the same class follows it
  // and gets the look. The first item alone decides between the two looks.
  ofMaster(id).at(-1)?.classList.add(look);
}

/** The order of the first classes is fixed: the second one tells the block's place. */
const blockOf = (id: Id, sequence: number, classes: string) =>
  make('div', { className: `Sequenceloop Sequence_${sequence} dvMaster_${id} ${classes}` });

const nameOf = (id: Id, name: string) =>
  make('label', { className: 'lblMasterName', htmlFor: `select_${id}` }, name);

const requiredMessage = () =>
  make('span', { className: 'requiredMessage', hidden: true }, '*Field is required.');

function selectAllOf(id: Id, onClick?: (box: HTMLInputElement) => void): HTMLElement {
  const text = 'Select All';
  const box = make('input', { type: 'checkbox', id: `selectAll_${id}`, className: 'selectAll' });
  const zone = make('div', { className: 'zoneselect_all' });
  // A handler puts the box inside a label, one level deeper. setAllListBoxItemSelected climbs
  // three parents to reach the block, while onSelectAllChange climbs two and so meets the zone,
  // not the list's block. Changing this nesting changes which boxes update dependent masters.
  if (onClick) {
    box.addEventListener('click', () => onClick(box));
    zone.append(make('label', { className: 'm-checkbox select_all' }, box, text, make('span')));
  } else {
    box.ariaLabel = text;
    zone.append(box, text);
  }
  return zone;
}

function listOf(id: Id, items: readonly AuthorityItem[], isSaved: boolean): HTMLSelectElement {
  const list = make('select', { id: `select_${id}`, className: 'lstSelect', multiple: true });
  for (const item of items) {
    const option = make('option', { value: String(item.id) }, item.name);
    list.append(option);
    // What was saved for "NA" stands in the host's own box.
    if (isSaved) option.hidden = isNotApplicable(item);
    // A saved "NA" item stays unselected even when checked, so its id does not appear among the
    // list's chosen values.
    option.selected = isSaved && !option.hidden && item.checked === true;
  }
  // A click may change the selection, so the "Select All" box is worked out again from the
  // options.
  list.addEventListener('click', () => setAllcheckboxSelectedforListBox(list));
  return list;
}
