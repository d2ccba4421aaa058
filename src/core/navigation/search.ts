import { Injectable } from '@angular/core';
import { defer, startWith, Subject, type Observable } from 'rxjs';

export interface SearchMessage {
  type: 'global';
  text: string;
}

/** Hands the text of the header's search field to the search page that is open. */
@Injectable({ providedIn: 'root' })
export class GlobalSearchWrapper {
  private messages = new Subject<SearchMessage>();
  private next?: string;

  search(text: string): void {
    this.messages.next({ type: 'global', text });
  }

  /** For the page that opens just now: it gets the text as soon as it listens. */
  searchOnOpen(text: string): void {
    if (this.messages.observed) this.search(text);
    else this.next = text;
  }

  /** The listener before this one gets nothing more. */
  watchSearchString(): Observable<SearchMessage> {
    const messages = new Subject<SearchMessage>();
    this.messages = messages;
    return defer(() => {
      const text = this.next;
      this.next = undefined;
      return text ? messages.pipe(startWith({ type: 'global' as const, text })) : messages;
    });
  }

  unSubscribe(): void {
    this.messages.complete();
  }
}

export interface TreeNode<T> {
  item: T;
  children: TreeNode<T>[];
}

/**
 * Searches a flat list whose items name their parent, and keeps the ancestors of every hit. Other parts of the system
 * call it.
 */
@Injectable({ providedIn: 'root' })
export class TreeSearchService {
  /** Items whose parent is not in the list are the roots. */
  toTree<T>(items: T[], idKey: keyof T, parentKey: keyof T): TreeNode<T>[] {
    const nodes = new Map(
      items.map((item) => [item[idKey], { item, children: [] } as TreeNode<T>]),
    );
    const roots: TreeNode<T>[] = [];
    for (const node of nodes.values()) {
      const parent = nodes.get(node.item[parentKey]);
      (parent?.children ?? roots).push(node);
    }
    return roots;
  }

  search<T>(tree: TreeNode<T>[], textKey: keyof T, text: string): TreeNode<T>[] {
    const wanted = text.toLowerCase();
    return tree.flatMap((node) => {
      const children = this.search(node.children, textKey, text);
      const hit = String(node.item[textKey] ?? '')
        .toLowerCase()
        .includes(wanted);
      return hit || children.length > 0 ? [{ item: node.item, children }] : [];
    });
  }
}
