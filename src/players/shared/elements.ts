export type Options<T> = Partial<Omit<T, 'style' | 'classList' | 'dataset'>>;

/** Makes an element with its properties and children. Texts never become markup. */
export function make<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  options: Options<HTMLElementTagNameMap[K]> = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[K] {
  const element = Object.assign(document.createElement(tag), options);
  element.append(...children);
  return element;
}

export const byId = <T extends HTMLElement = HTMLElement>(id: string): T =>
  document.getElementById(id) as T;

/** The page's wait is over. */
export const removeLoader = (): void => document.querySelector('.loader_global')?.remove();
