// Lets the authors of badge rules choose, master by master, whom a rule covers. A host page has an
// element of class "Main", calls `callMasterData` with the masters, and reads the choices as texts.
import * as blocks from './blocks';
import { ask, onCheck, onListChange, RebindListandTree } from './cascade';
import * as choices from './choices';
import { container, type Id, ofMaster } from './page';
import * as selectAll from './select-all';
import type { AuthorityItem } from './tree';

interface AuthorityMaster {
  MasterID: Id;
  MasterName: string;
  typeOfView: string;
  Masters?: AuthorityItem[];
}

declare global {
  interface Window {
    /** 1: what is built from now on can't be changed. */
    flag: number;
    /** The items of the tree that was built last. */
    zNodes: readonly AuthorityItem[];
    setting: { onCheck: typeof onCheck };
  }
}

/**
 * Goes through the masters in turn and builds just those that have no block yet; the caller picks
 * how lists are made, while trees are made one way.
 */
function build(
  masters: readonly AuthorityMaster[],
  createList: typeof blocks.createListForAuthority,
) {
  for (const { MasterID, MasterName, typeOfView, Masters } of masters) {
    const main = container();
    // A master that is already there is shown again instead of rebuilt, which keeps the choices
    // made in it.
    if (main && ofMaster(MasterID, main).length > 0) {
      for (const block of ofMaster(MasterID)) {
        block.hidden = false;
        block.style.display = '';
      }
      continue;
    }
    const create = { TreeView: blocks.createTreeForAuthority, ListView: createList }[typeOfView];
    // An unknown view has no creator and is skipped. The place comes from the first item, or is 0
    // when that has no number.
    create?.(MasterID, MasterName, Masters?.[0]?.sequence ?? 0, Masters);
  }
}

function callMasterData(masters: readonly AuthorityMaster[]): void {
  build(masters, blocks.createListForAuthority);
}

function callMasterDataOnEdit(
  _path: string,
  MasterNames: unknown,
  Ref_Domain_ID: Id,
  User_Code: Id,
  ids: unknown,
  method: string,
): void {
  // Encoding keeps the method name a single segment of the path.
  const path = `/service/BindMasters.asmx/${encodeURIComponent(method)}`;
  const body = JSON.stringify({ MasterNames, Ref_Domain_ID, User_Code, ids });
  build(ask<AuthorityMaster>(path, body), blocks.createListForAuthorityOnEdit);
}

function callMasterDataOnEditExecutive(
  ...[path, names, domain, user, ids, method, isReadOnly]: [
    ...Parameters<typeof callMasterDataOnEdit>,
    number | string,
  ]
): void {
  // Has to be set before the build, which reads it while making blocks. The text "1" works like
  // the number, and the value stays in force for later builds until it is set again.
  window.flag = Number(isReadOnly);
  callMasterDataOnEdit(path, names, domain, user, ids, method);
}

// Runs at import, so the host's functions exist even while the document is still loading.
Object.assign(window, {
  flag: 0,
  zNodes: [],
  setting: { onCheck },
  callMasterData,
  callMasterDataOnEdit,
  callMasterDataOnEditExecutive,
  RebindListandTree,
  onCheck,
  ...blocks,
  ...choices,
  ...selectAll,
});

function watch(): void {
  // One listener on the container also serves lists and boxes added later, as long as their change
  // events bubble. With no container at this moment, nothing is listened to.
  container()?.addEventListener('change', ({ target }) => {
    const control = target as HTMLElement;
    if (control.matches('.lstSelect')) onListChange(control as HTMLSelectElement);
    if (control.matches('.selectAll')) selectAll.onSelectAllChange(control as HTMLInputElement);
  });
}
// While the document is still loading the container may not exist yet, so listening waits until
// parsing is done.
if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', watch);
else watch();
