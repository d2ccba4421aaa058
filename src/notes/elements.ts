// Firefox 115 knows them as attributes alone.
for (const name of ['role', 'ariaLabel', 'ariaExpanded', 'ariaPressed', 'ariaBusy']) {
  if (name in Element.prototype) continue;
  const attribute = name.replace('aria', 'aria-').toLowerCase();
  Object.defineProperty(Element.prototype, name, {
    set(this: Element, value: string | null) {
      if (value === null) this.removeAttribute(attribute);
      else this.setAttribute(attribute, value);
    },
  });
}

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

/** A button that says in words what it does. */
export const textButton = (text: string, options: Options<HTMLButtonElement>): HTMLButtonElement =>
  make('button', { type: 'button', className: 'btn', ...options }, text);
