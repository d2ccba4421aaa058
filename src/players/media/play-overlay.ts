import { make } from '../shared/elements';
import { icon } from '@/notes/icons';

/** Lies over a player without controls: a click anywhere plays or pauses. */
export class PlayOverlay {
  private readonly button = make('button', { id: 'playpause', type: 'button' });
  private readonly area = make('div', { className: 'playpauseHolder' }, this.button);

  constructor(holder: HTMLElement, toggle: () => void) {
    this.setPaused(true);
    this.area.addEventListener('click', toggle);
    holder.append(this.area);
  }

  setPaused(isPaused: boolean): void {
    this.button.replaceChildren(icon(isPaused ? 'play' : 'pause'));
    this.button.ariaLabel = isPaused ? 'Play' : 'Pause';
    this.show(isPaused);
  }

  /** Shown for good, or only while the pointer or the focus is there. */
  show(always: boolean): void {
    this.area.classList.toggle('shown', always);
  }

  remove(): void {
    this.area.remove();
  }
}
