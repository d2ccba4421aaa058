// A choice in one master changes what the masters that depend on it offer.
import {
  type ChildMasterRecord,
  createhtmlForList,
  createhtmlForTree,
  createListForAuthority,
  createTreeForAuthority,
} from './blocks';
import { getAllMasterandDataId, getCheckedNodesofTreeForSingleMaster } from './choices';
import { chosenIn, type Id, isTicked, masterOf, ofMaster, removeMaster } from './page';
import { setSelectAllCheckBox } from './select-all';
import type { AuthorityItem } from './tree';

const type = 'application/json; charset=utf-8';
const pages = '/Admin/AuthorityManagementDetails.aspx';

const rowsOf = <T>(answer: unknown): T[] => {
  const rows = (answer as { d?: unknown } | null)?.d;
  return Array.isArray(rows) ? (rows as T[]) : [];
};

/** The form that the server's pages read. */
const searchBody = (text: string) =>
  `{ 'searchString':'${text.replace(/['\\]/g, String.raw`\$&`)}' }`;

/** Waits for the answer, so that a cascade ends before the next press counts. */
export function ask<T>(path: string, body: string): T[] {
  const request = new XMLHttpRequest();
  try {
    request.open('POST', path, false);
    request.setRequestHeader('Content-Type', type);
    request.send(body);
    return request.status === 200 ? rowsOf(JSON.parse(request.responseText)) : [];
  } catch {
    return [];
  }
}

/** The masters whose changes have led to the rebuilding that is under way. */
const leading: string[] = [];

export function RebindListandTree(master: Id, trigger: Id, ids: string): void {
  leading.push(String(master));
  const path = `${pages}/getChildMasterandThierDataForUserSide`;
  for (const child of ask<ChildMasterRecord>(path, searchBody(`${master}~${ids}`))) {
    if (!leading.includes(String(child.id))) rebuild(child, trigger);
  }
  leading.pop();
}

function rebuild(child: ChildMasterRecord, trigger: Id): void {
  const { id, MasterName, sequence, typeOfView, lstAuthority } = child;
  if (typeOfView === 'TreeView' && lstAuthority) {
    if (lstAuthority.length > 0 && !isTicked(`Master_${id}`)) return;
    removeMaster(id);
    if (lstAuthority.length === 0) return;
    createhtmlForTree(child, id, `treeDemo_${id}_${trigger}`, MasterName, sequence);
  }
  if (typeOfView === 'ListView') {
    removeMaster(id);
    createhtmlForList(id, MasterName, sequence, lstAuthority);
    const list = document.getElementById(`select_${id}`);
    list?.dispatchEvent(new Event('change', { bubbles: true }));
  }
}

export function onListChange(list: HTMLSelectElement): void {
  const values = chosenIn(list).map(({ value }) => value);
  if (values[0] !== undefined) RebindListandTree(masterOf(list.id), values[0], values.join());
}

/** The user has ticked or cleared a node. */
export function onCheck(_event: Event, treeId: string, { id }: AuthorityItem): void {
  const master = masterOf(treeId);
  const marks = '.checkbox_true_full, .checkbox_true_part';
  if (!ofMaster(master).some((block) => block.querySelector(marks))) {
    // Nothing is left to narrow by: the others go by what all lists say, and by what was cleared.
    void rebuildAll(`${getAllMasterandDataId()},${master}~${id}`);
  } else if (isTicked(`Master_${master}`)) {
    RebindListandTree(master, id, getCheckedNodesofTreeForSingleMaster(treeId));
    setSelectAllCheckBox(treeId);
  }
}

async function rebuildAll(choices: string): Promise<void> {
  const request = { method: 'POST', headers: { 'Content-Type': type }, body: searchBody(choices) };
  const answer: unknown = await fetch(`${pages}/getChildMasterandThierData`, request)
    .then((response) => (response.ok ? response.json() : null))
    .catch(() => null);
  for (const child of rowsOf<ChildMasterRecord>(answer)) {
    removeMaster(child.id);
    const build = child.typeOfView === 'TreeView' ? createTreeForAuthority : createListForAuthority;
    build(child.id, child.MasterName, child.sequence, child.lstAuthority);
  }
}
