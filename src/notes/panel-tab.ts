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
  save: (text: string) => Promise<Saved>;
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
  private readonly message = make('p', { className: 'alert alert-danger', role: 'alert' });
  private readonly list: HTMLElement;
  private all: Entry[] = [];
  private shown: Entry[] = [];
  private turn = 0;

  constructor(private readonly parts: Parts) {
    const { ids, placeholder, hasBookmarks, texts } = parts;
    this.add = make('button', { className: 'btn main comment_submit', ariaLabel: texts.add }, '+');
    this.input = make('input', { id: ids.input, placeholder, ariaLabel: placeholder });
    this.sort = make(
      'select',
      { className: 'my_suggestion_filter', ariaLabel: texts.sort },
      new Option(texts.newest, 'newerFirst'),
      new Option(texts.oldest, 'oldestFirst'),
      ...(hasBookmarks ? [new Option(texts.bookmarked, 'Bookmark')] : []),
    );
    this.message.hidden = true;
    this.list = make('div', { id: ids.list, className: 'entries' });
    const form = make('form', { className: 'field' }, this.input, this.add);
    this.container = make(
      'section',
      { id: ids.container, hidden: true },
      this.sort,
      form,
      this.message,
      this.list,
    );
    this.sort.addEventListener('change', () => this.filterChange());
    form.addEventListener('submit', (event) => {
      event.preventDefault();
      void this.submit();
    });
  }

  find = (id: number): Entry | undefined => this.shown.find((entry) => entry.id === id);

  /** `isSorted`: in the order that is chosen, not the server's. */
  async reload(isSorted = this.parts.hasBookmarks): Promise<void> {
    const { load, texts } = this.parts;
    const turn = ++this.turn;
    this.list.ariaBusy = 'true';
    // Only the latest answer counts: an older one may lack what has been saved since.
    try {
      const entries = await load();
      if (turn !== this.turn) return;
      this.all = this.shown = entries;
      // Why a text was not saved stays until the next attempt.
      if (this.message.textContent === texts.notLoaded) this.say('');
      if (isSorted && this.all.length > 0) this.filterChange();
      else this.draw();
    } catch (error) {
      if (turn !== this.turn) return;
      console.warn(error);
      this.say(texts.notLoaded);
    }
    this.list.ariaBusy = null;
  }

  private filterChange(): void {
    const { value } = this.sort;
    if (value === 'Bookmark') {
      this.shown = this.all.filter(({ isBookmarked }) => isBookmarked);
    } else {
      this.all = this.shown = sortByTime(this.all, value as Order);
    }
    this.draw();
  }

  private draw(): void {
    const none = make('p', { className: 'none quiet' }, this.parts.texts.none);
    this.list.replaceChildren(...this.shown.map(this.parts.draw));
    if (this.shown.length === 0) this.list.append(none);
  }

  private async submit(): Promise<void> {
    const text = this.input.value;
    if (!text.trim()) return;
    this.parts.setSaving(true);
    try {
      const { Status, Message } = await this.parts.save(text);
      if (Status === 1) {
        this.input.value = '';
        this.say('');
        await this.reload();
      } else {
        this.say(Message || this.parts.texts.notSaved);
      }
    } catch (error) {
      console.warn(error);
      this.say(this.parts.texts.notSent);
    } finally {
      this.parts.setSaving(false);
    }
  }

  /** Does something with the list on the server, and shows the result. */
  async change(work: Promise<unknown>): Promise<void> {
    try {
      await work;
      this.say('');
      await this.reload();
    } catch (error) {
      console.warn(error);
      this.say(this.parts.texts.notDone);
    }
  }

  private say(text: string): void {
    this.message.textContent = text;
    this.message.hidden = !text;
  }
}
