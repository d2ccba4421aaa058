export type Tree<T> = T & { children: Tree<T>[] };

/** Hangs every item below its parent; roots have the parent 0. Items without a parent are left out. */
export function listToTree<T extends object>(
  list: T[],
  idKey: keyof T,
  parentKey: keyof T,
): Tree<T>[] {
  const items = list.map((item) => Object.assign(item, { children: [] as Tree<T>[] }));
  const byId = new Map(items.map((item) => [String(item[idKey]), item]));
  const isRoot = (item: T) => (item[parentKey] as unknown) === 0;
  for (const item of items) {
    if (!isRoot(item)) byId.get(String(item[parentKey]))?.children.push(item);
  }
  return items.filter(isRoot);
}
