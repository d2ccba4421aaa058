// The choices as texts, in the forms that the host's pages save and its server reads.
import { chosenIn, inContainer, masterOf, optionsOf } from './page';
import { type CheckTree, treeIn } from './tree';

/**
 * Without `within`, the search covers the container alone, so lists elsewhere in the page do not
 * count.
 */
const lists = (within?: HTMLElement) =>
  within
    ? [...within.querySelectorAll<HTMLSelectElement>('.lstSelect')]
    : inContainer<HTMLSelectElement>('.lstSelect');

/** Each tree's frame, its element's id, and the tree if there is one. */
function trees(within?: HTMLElement) {
  const frames = within
    ? [...within.querySelectorAll<HTMLElement>('.authority-tree')]
    : inContainer('.authority-tree');
  return frames.map((frame) => {
    const id = frame.querySelector('.authority-nodes')?.id ?? '';
    return { frame, id, tree: treeIn(id) };
  });
}

/**
 * Falls back to the element itself when it stands outside a block, so the lookups that follow
 * still have somewhere to search.
 */
const blockOf = (element: HTMLElement) => element.closest<HTMLElement>('.Sequenceloop') ?? element;

/** "NA" stands in front of the other ids where the host's box for it is ticked. */
function notApplicable(element: HTMLElement): string {
  const box = blockOf(element).querySelector<HTMLInputElement>('.NA');
  return box?.checked ? `${box.value}|` : '';
}

/**
 * The selector compares the whole class attribute, so a box with a second class beside InReport is
 * not found.
 */
const isInReport = (part: HTMLElement) =>
  part.querySelector<HTMLInputElement>('input[type=checkbox][class="InReport"]')?.checked === true;
const isOwnAccess = (part: HTMLElement) =>
  [...part.querySelectorAll<HTMLInputElement>('.self')].some(({ checked }) => checked);

/**
 * Ends each id with a bar instead of putting bars between them: 3 and 4 give "3|4|", and no ids
 * give an empty text.
 */
const piped = (ids: (string | number)[]) => ids.map((id) => `${id}|`).join('');
const valuesOf = (list: HTMLSelectElement) => chosenIn(list).map(({ value }) => value);
const idsOf = (tree?: CheckTree) => (tree?.checked ?? []).map(({ id }) => id);

/**
 * Writes one entry for each list, also when nothing is chosen: master, three flags, then the ids.
 * Values 3 and 4 in list 7 beside an untouched list 8 give
 * "7~false~false~false~3|4|,8~false~false~false~,".
 */
export const getSelectedNodesOfList = (): string =>
  lists()
    .map((list) => {
      const block = blockOf(list);
      const values = valuesOf(list);
      // One option stands for "NA", and is never among the others.
      const isAll = values.length === optionsOf(list).length - 1;
      const flags = `${isInReport(block)}~${isOwnAccess(block)}~${isAll}`;
      return `${masterOf(list.id)}~${flags}~${notApplicable(list)}${piped(values)},`;
    })
    .join('');

/**
 * Has the same fields as the lists' text, but a comma stands between the flags and the ids:
 * "12~false~false~false~,5|9|,". The third flag is fixed at false. A tree with no ticks loses its
 * master and flags but keeps both commas.
 */
export const getCheckedNodesofTree = (): string =>
  trees()
    .map(({ frame, id, tree }) => {
      const ids = idsOf(tree);
      const flags = `${isInReport(frame)}~${isOwnAccess(frame)}~false`;
      const start = ids.length > 0 ? `${masterOf(id)}~${flags}~` : '';
      return `${start},${notApplicable(frame)}${piped(ids)},`;
    })
    .join('');

/**
 * Covers lists alone and closes with one more comma: "7~3|4|,8~,,". onCheck appends the cleared
 * tree node to this text.
 */
export const getAllMasterandDataId = (): string => {
  const entries = lists().map(
    (list) => `${masterOf(list.id)}~${notApplicable(list)}${piped(valuesOf(list))},`,
  );
  return `${entries.join('')},`;
};

/**
 * Each id gets a comma in front, the first included, so 5 and 9 give ",5,9".
 */
export const getCheckedNodesofTreeForSingleMaster = (treeId: string): string =>
  idsOf(treeIn(treeId))
    .map((id) => `,${id}`)
    .join('');

const isFilled = (text: string) => text !== '';

/**
 * Puts list ids before tree ids and skips masters without a choice. Lists alone keep a trailing
 * comma, as in "3,4,", while trees alone lose the leading one, as in "5,9". No choice at all gives
 * an empty text.
 */
export function getAllMasterandDataIdCommaSeprated(): string {
  const fromLists = lists().map((list) => valuesOf(list).join());
  const fromTrees = trees().map(({ tree }) =>
    idsOf(tree)
      .filter((id) => id && id !== '0')
      .join(),
  );
  const parts = [fromLists, fromTrees].map((texts) => texts.filter(isFilled).join());
  return parts.some(isFilled) ? parts.join().replace(/^,/, '') : '';
}

const namesIn = (list: HTMLSelectElement) => chosenIn(list).map(({ text }) => text);
const namesOf = (tree?: CheckTree) => (tree?.checked ?? []).map(({ name }) => name);

/**
 * Joining the nested arrays keeps an empty place for each master without a choice. Names n3 and n4
 * in one list, nothing in a second and no trees give "n3,n4,,", so places here do not match those
 * in the text of ids.
 */
export const getAllMasterandDataNameCommaSeprated = (): string =>
  [
    lists().map((list) => namesIn(list).join()),
    trees().map(({ tree }) => namesOf(tree).join()),
  ].join();

/**
 * The label must equal the name exactly. Masters that share a name are all returned, and their
 * choices end up in one text.
 */
const blocksNamed = (name: string) =>
  inContainer('.Sequenceloop').filter(
    (block) => block.querySelector('.lblMasterName')?.textContent === name,
  );

/**
 * The comma between lists and trees is written even if one side is empty: a list gives "3,4,", a
 * tree gives ",5,9".
 */
export function getSingleMasterandDataIdCommaSeprated(name: string): string {
  const blocks = blocksNamed(name);
  const fromLists = blocks.flatMap((block) => lists(block).map((list) => valuesOf(list).join()));
  const fromTrees = blocks.flatMap((block) => trees(block).map(({ tree }) => idsOf(tree).join()));
  return `${fromLists.filter(isFilled).join()},${fromTrees.join()}`;
}

export function getSingleMasterandDataNameCommaSeprated(name: string): string {
  const blocks = blocksNamed(name);
  const fromLists = blocks.flatMap((block) => lists(block).map((list) => namesIn(list).join()));
  const fromTrees = blocks.flatMap((block) => trees(block).map(({ tree }) => namesOf(tree).join()));
  return `${fromLists.join()},${fromTrees.join()}`;
}
