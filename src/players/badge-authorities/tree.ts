import { make } from '@/notes/elements';

/** An item of a master, as the server sends it. */
export interface AuthorityItem {
  id: string | number;
  name: string;
  checked?: boolean;
  isPrimary?: boolean;
  sequence?: number;
  /** In a tree: the item under which it stands. */
  parentId?: string | number | null;
}

type CheckListener = (event: Event, treeId: string, node: AuthorityItem) => void;

const trees = new WeakMap<Element, CheckTree>();

export const treeIn = (elementId: string): CheckTree | undefined => {
  const element = document.getElementById(elementId);
  return element ? trees.get(element) : undefined;
};

/** Items as nested lists with a box for each. Ticking one changes no other. */
export class CheckTree {
  /** From top to bottom. */
  private readonly nodes: { item: AuthorityItem; box: HTMLInputElement }[] = [];

  constructor(
    private readonly element: HTMLElement,
    items: readonly AuthorityItem[],
    private readonly onCheck: CheckListener,
  ) {
    trees.set(element, this);
    const ids = new Set(items.map(({ id }) => String(id)));
    const children = new Map<string, AuthorityItem[]>();
    for (const item of items) {
      const parent = String(item.parentId ?? '');
      const place = ids.has(parent) && parent !== String(item.id) ? parent : '';
      children.set(place, [...(children.get(place) ?? []), item]);
    }
    this.draw(element, '', children);
  }

  get checked(): AuthorityItem[] {
    return this.nodes.filter(({ box }) => box.checked).map(({ item }) => item);
  }

  checkAll(isChecked: boolean): void {
    for (const { box } of this.nodes) mark(box, isChecked);
  }

  private draw(list: HTMLElement, parent: string, children: Map<string, AuthorityItem[]>): void {
    const items = children.get(parent) ?? [];
    // Each item stands once, also when items name each other as parents.
    children.delete(parent);
    for (const item of items) {
      const box = make('input', { type: 'checkbox' });
      mark(box, item.checked === true);
      box.addEventListener('change', (event) => {
        mark(box, box.checked);
        this.onCheck(event, this.element.id, item);
      });
      this.nodes.push({ item, box });
      const node = make('li', {}, make('label', {}, box, item.name));
      if (children.has(String(item.id))) {
        const inner = make('ul');
        this.draw(inner, String(item.id), children);
        node.append(inner);
      }
      list.append(node);
    }
  }
}

function mark(box: HTMLInputElement, isChecked: boolean): void {
  box.checked = isChecked;
  box.className = `chk ${isChecked ? 'checkbox_true_full' : 'checkbox_false_full'}`;
}
