import '@oddbird/popover-polyfill';
import { make, textButton } from '../shared/elements';

/** Lets a button open a list of things to do. A click elsewhere or Escape closes it. */
export function menu(button: HTMLButtonElement, actions: Record<string, () => void>): HTMLElement {
  const list = make(
    'div',
    { className: 'card menu', popover: 'auto' },
    ...Object.entries(actions).map(([text, act]) => {
      const onclick = () => {
        list.hidePopover();
        act();
      };
      return textButton(text, { className: 'btn plain', onclick });
    }),
  );
  list.addEventListener('beforetoggle', () => {
    const { bottom, right } = button.getBoundingClientRect();
    list.style.top = `${Math.min(bottom, innerHeight - 44 * list.childElementCount - 24)}px`;
    list.style.right = `${document.documentElement.clientWidth - right}px`;
  });
  button.popoverTargetElement = list;
  return list;
}
