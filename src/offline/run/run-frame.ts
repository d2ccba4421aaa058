/** The frame that content plays in. */
export function contentFrame(address: string, name: string, canScroll: boolean): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.id = 'offlinecourseHolder';
  frame.title = name;
  frame.allow = 'unload; fullscreen; autoplay';
  frame.setAttribute('scrolling', canScroll ? 'yes' : 'no');
  frame.style.cssText = 'flex: 1; width: 100%; min-height: 0; border: 0';
  frame.src = address;
  return frame;
}

/** Takes the frame away once its content has told its last values, as it does when its page closes. */
export function removeFrame(frame: HTMLIFrameElement): void {
  sayGoodbye(frame.contentWindow);
  frame.remove();
}

/** A frame that is removed skips this event, and a real one would let the content ask the learner to stay. */
function sayGoodbye(content: Window | null): void {
  try {
    for (let at = 0; at < (content?.length ?? 0); at++) sayGoodbye(content![at] as Window);
    content?.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  } catch (error) {
    // Content from elsewhere.
    console.warn(error);
  }
}
