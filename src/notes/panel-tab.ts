import { make } from './elements';
import { type Entry, type Order, sortByTime } from './panel-entries';
import type { Saved } from './panel-requests';
import type { PanelTexts } from './panel-texts';

interface Parts {
  texts: PanelTexts;
  /** Ids of the containers, as organisations' style sheets know them. */
  ids: { container: string; input: string; list: string };
  placeholder: string;
  hasBookmarks: boolean;
  load: () => Promise<Entry[]>;
  /** Changes `edited`, or adds the text as another one. */
  save: (text: string, edited?: Entry) => Promise<Saved>;
  draw: (entry: Entry) => HTMLElement;
  /** While one text is being saved, none can be added in any tab. */
  setSaving: (isSaving: boolean) => void;
}

/** One list of the panel, with the field that adds to it. */
export class PanelTab {
  readonly container: HTMLElement;
  readonly input: HTMLInputElement;
  readonly add: HTMLButtonElement;
  private readonly sort: HTMLSelectElement;
  private readonly message = make('p', {
    className: 'alert alert-danger',
    role: 'alert',
    hidden: true,
  });
  private readonly list: HTMLElement;
  private entries: Entry[] = [];
  /** What the next submit changes, as long as it is in the list. */
  private edited?: number;
  private readonly changing = new Set<number>();
  /** Suggestions keep the server's order until somebody chooses another one. */
  private isSorted: boolean;
  private turn = 0;

  constructor(private readonly parts: Parts) {
    const { hasBookmarks, ids, placeholder, texts } = parts;
    this.isSorted = hasBookmarks;
    this.add = make('button', { className: 'btn main comment_submit', ariaLabel: texts.add }, '+');
    this.input = make('input', { id: ids.input, placeholder, ariaLabel: placeholder });
    const onchange = () => {
      this.isSorted = true;
      this.draw();
    };
    this.sort = make(
      'select',
      { className: 'my_suggestion_filter', ariaLabel: texts.sort, onchange },
      new Option(texts.newest, 'newerFirst'),
      new Option(texts.oldest, 'oldestFirst'),
      ...(hasBookmarks ? [new Option(texts.bookmarked, 'Bookmark')] : []),
    );
    const onsubmit = (event: Event) => {
      event.preventDefault();
      void this.submit();
    };
    const form = make('form', { className: 'field', onsubmit }, this.input, this.add);
    this.list = make('div', { id: ids.list, className: 'entries', tabIndex: -1 });
    const content = [this.sort, form, this.message, this.list];
    this.container = make('section', { id: ids.container, hidden: true }, ...content);
  }

  async reload(): Promise<void> {
    const { load, texts } = this.parts;
    const turn = ++this.turn;
    this.list.ariaBusy = 'true';
    // Only the latest answer counts: an older one may lack what has been saved since.
    try {
      const entries = await load();
      if (turn !== this.turn) return;
      this.entries = entries;
      // Why a text was not saved stays until the next attempt.
      if (this.message.textContent === texts.notLoaded) this.say('');
      this.draw();
    } catch (error) {
      if (turn !== this.turn) return;
      console.warn(error);
      this.say(texts.notLoaded);
    }
    this.list.ariaBusy = null;
  }

  private draw(): void {
    const { draw, texts } = this.parts;
    const hasAll = this.sort.value !== 'Bookmark';
    if (hasAll && this.isSorted) {
      this.entries = sortByTime(this.entries, this.sort.value as Order);
    }
    const shown = this.entries.filter(({ isBookmarked }) => hasAll || isBookmarked);
    const focused = document.activeElement;
    const hasFocus = this.list.contains(focused);
    this.list.replaceChildren(...shown.map(draw));
    if (shown.length === 0) this.list.append(make('p', { className: 'none quiet' }, texts.none));
    // Who works by keyboard goes on from the same place.
    if (hasFocus) (document.getElementById(focused!.id) ?? this.list).focus();
  }

  edit({ id, text }: Entry): void {
    this.edited = id;
    this.input.value = text;
    this.input.focus();
  }

  private async submit(): Promise<void> {
    const { save, setSaving, texts } = this.parts;
    const { edited, entries } = this;
    const text = this.input.value;
    if (!text.trim()) return;
    setSaving(true);
    let saved = await save(
      text,
      entries.find(({ id }) => id === edited),
    ).catch(console.warn);
    if (!saved) {
      await this.reload();
      // It can have arrived although the answer got lost.
      const known = entries.filter((entry) => entry.text === text).map(({ id }) => id);
      const isThere = this.entries.some(
        (entry) => entry.text === text && !known.includes(entry.id),
      );
      if (isThere) saved = { Status: 1 };
    }
    // Whoever writes on need not wait for the list.
    setSaving(false);
    if (!saved) return this.say(texts.notSent);
    if (saved.Status !== 1) return this.say(saved.Message || texts.notSaved);
    // What has been typed since is another text.
    if (this.input.value === text) this.input.value = '';
    if (this.edited === edited) this.edited = undefined;
    this.say('');
    await this.reload();
  }

  /** Deletes an entry on the server or turns its bookmark over, and shows the result. */
  async change(entry: Entry, work: () => Promise<unknown>): Promise<void> {
    // A second press would turn the bookmark back.
    if (this.changing.has(entry.id)) return;
    this.changing.add(entry.id);
    try {
      await work();
      this.say('');
      await this.reload();
    } catch (error) {
      console.warn(error);
      await this.reload();
      // It can have arrived although the answer got lost.
      const now = this.entries.find(({ id }) => id === entry.id);
      this.say(now?.isBookmarked === entry.isBookmarked ? this.parts.texts.notDone : '');
    }
    this.changing.delete(entry.id);
  }

  private say(text: string): void {
    this.message.textContent = text;
    this.message.hidden = !text;
  }
}
