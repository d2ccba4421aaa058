/**
 * Opens a window and says whether the browser has let it. Browsers let only a click open one, so call this within it.
 * In the frame of a site that isolates itself nobody gets hold of the window: it keeps the address it opens with.
 */
export function tryWindow(address: string, name = '_blank', features?: string) {
  const { userActivation } = navigator as Partial<Navigator>;
  const isClick = !!userActivation?.isActive;
  const opened = window.open(address, name, features);
  // A window that opens uses the click up.
  return { opened, isOpen: !!opened || (isClick && !userActivation.isActive) };
}
