/*
 * Builds the panel that slides in beside the content and connects its two lists to the server.
 * showPanel starts it when notes or suggestions are wanted; both tabs are built either way, but a
 * tab without a button stays hidden. Records come through PanelRequests, become entries and are
 * drawn as cards here, while presses on a card go back through its tab, which reloads after the
 * change. The tabs share one lock on adding while a text is being saved. Notes also need the id of
 * their folder, which is looked up before the first list and then kept.
 */
import { wait } from '@/wire/wait';
import { dateAgo } from './date-ago';
import { make, textButton } from './elements';
import { icon, iconButton } from './icons';
import { type Entry, joinPlace, noteEntry, suggestionEntry } from './panel-entries';
import { type PanelReference, PanelRequests, type PanelServer } from './panel-requests';
import { PanelTab } from './panel-tab';
import type { PanelTexts } from './panel-texts';

/** What the panel must know of the content beside it. */
export interface PanelHost {
  /** Stands between a text and the place in the content where it was written. */
  separator: string;
  /** The place where the learner is now; "" for none. */
  place: () => string;
  /** What stands in front of a place. */
  placeLabels: { note: string; suggestion: string };
  /** Kept once the content has come so far that the panel may show. */
  ready: Promise<unknown>;
  /** Stands above the tabs. */
  header?: HTMLElement;
  /** Where the panel goes; into the page when left out. */
  into?: HTMLElement;
}

/** What the panel is about. `PanelNeed` names the tabs that are wanted: "NOTES", "SUGGESTION". */
export interface PanelData extends PanelReference {
  PanelNeed: string;
}

interface PanelSetup extends PanelHost, PanelServer {
  texts: PanelTexts;
  photoAddress: (photo: string) => string;
}

/** Shows the learner's notes and suggestions beside the content, as far as they are wanted. */
export function showPanel({ PanelNeed, ...reference }: PanelData, setup: PanelSetup): void {
  // A plain search within the text, so one value can name both tabs, whatever stands between the
  // names.
  const hasNotes = PanelNeed.includes('NOTES');
  const hasSuggestions = PanelNeed.includes('SUGGESTION');
  if (hasNotes || hasSuggestions) {
    void new Panel(reference, setup).start(hasNotes, hasSuggestions);
  }
}

class Panel {
  private readonly server: PanelRequests;
  /**
   * 0 means not known yet. The search also gives 0 when the server names no folder, so the next
   * call looks again.
   */
  private noteFolderID = 0;
  private folderSearch?: Promise<number>;

  private readonly notes: PanelTab;
  private readonly suggestions: PanelTab;
  /** The tabs that are wanted, and the buttons that show them. */
  private readonly headers = new Map<PanelTab, HTMLButtonElement>();
  private readonly bar = make('div', { id: 'Notes_suggestions_tabs' });
  private readonly panel: HTMLElement;
  private readonly toggle: HTMLButtonElement;
  private readonly close: HTMLButtonElement;

  constructor(
    reference: PanelReference,
    private readonly host: PanelSetup,
  ) {
    const { texts } = host;
    this.server = new PanelRequests(reference, host);
    const open = () => this.toggleFBPanel_in();
    const close = () => this.toggleFBPanel_out();
    this.toggle = textButton(texts.open, { id: 'togglecomments_btn', hidden: true, onclick: open });
    this.toggle.prepend(icon('notes'));
    const cross = { id: 'close_btn', className: 'icon', ariaLabel: texts.close, onclick: close };
    this.close = textButton('✖', cross);
    // Reads both tabs when it is called, not when it is made; that is why the first tab can be
    // given it before the second exists.
    const setSaving = (isSaving: boolean) => {
      this.notes.add.disabled = this.suggestions.add.disabled = isSaving;
    };
    this.notes = new PanelTab({
      texts,
      ids: { container: 'my_notes_cont', input: 'userAddNote', list: 'notesHolder' },
      placeholder: texts.enterNote,
      hasBookmarks: true,
      load: () => this.getNotes(),
      save: (text, edited) => this.saveNote(text, edited),
      draw: (entry) => this.drawNote(entry),
      setSaving,
    });
    this.suggestions = new PanelTab({
      texts,
      ids: { container: 'my_suggestions_cont', input: 'userAddComment', list: 'commentsHolder' },
      placeholder: texts.enterSuggestion,
      hasBookmarks: false,
      load: async () =>
        (await this.server.suggestions()).map((info) => suggestionEntry(info, host.separator)),
      // The place is asked for at the moment of saving, so it is where the learner is then.
      // Without a place the separator is left out as well.
      save: (text) => this.server.addSuggestion(joinPlace(text, host.place(), host.separator)),
      draw: (entry) => this.drawSuggestion(entry),
      setSaving,
    });
    // Starts out of view and inert, so that nobody can tab into buttons that do not show.
    this.panel = make(
      'aside',
      { id: 'reviewPanel', className: 'reviewPanel_Out_ani', ariaLabel: texts.open, inert: true },
      ...(host.header ? [host.header] : []),
      make('div', { className: 'tabs' }, this.bar, this.close),
      this.notes.container,
      this.suggestions.container,
    );
    this.panel.addEventListener('keydown', ({ key }) => {
      if (key === 'Escape') close();
    });
    (host.into ?? document.body).append(this.toggle, this.panel);
  }

  /**
   * The buttons of the tabs come first, but the panel cannot be opened before the content is
   * ready. Suggestions show at once, as they need no folder; notes follow when theirs is found,
   * and so end up as the open tab when both are wanted.
   */
  async start(hasNotes: boolean, hasSuggestions: boolean): Promise<void> {
    if (hasNotes) this.addHeader('Notes_tab', this.host.texts.notes, this.notes);
    if (hasSuggestions)
      this.addHeader('suggestions_tab', this.host.texts.suggestions, this.suggestions);
    await this.host.ready;
    this.toggle.hidden = false;

    // The second look finds what another window of the learner has just written.
    const show = async (tab: PanelTab) => {
      this.activateTab(tab);
      await wait(1000);
      await tab.reload();
    };
    if (hasSuggestions) void show(this.suggestions);
    if (!hasNotes) return;
    try {
      await this.folder();
    } catch (error) {
      console.warn(error);
      // The suggestions stay open then. With notes alone the tab is shown all the same: its own
      // load asks for the folder again and says so if that fails, too.
      if (hasSuggestions) return;
    }
    void show(this.notes);
  }

  private addHeader(id: string, text: string, tab: PanelTab): void {
    const onclick = () => this.activateTab(tab);
    const header = textButton(text, { id, className: '', onclick });
    this.headers.set(tab, header);
    this.bar.append(header);
  }

  /**
   * Goes through the tabs that have a button, hides all but the active one and loads that afresh,
   * also when it was active before. This is how a learner tries again after a failed load.
   */
  private activateTab(active: PanelTab): void {
    for (const [tab, header] of this.headers) {
      tab.container.hidden = tab !== active;
      header.classList.toggle('activatedClass', tab === active);
      header.ariaPressed = String(tab === active);
    }
    void active.reload();
  }

  private toggleFBPanel_in(): void {
    // Slides first, as nothing inside an inert panel can take the focus.
    this.slide(true);
    this.close.focus();
  }

  private toggleFBPanel_out(): void {
    // The button is hidden while the panel is in, and must show again before it can be focused.
    this.slide(false);
    this.toggle.focus();
  }

  private slide(isIn: boolean): void {
    this.panel.classList.toggle('reviewPanel_In_ani', isIn);
    this.panel.classList.toggle('reviewPanel_Out_ani', !isIn);
    document.body.classList.toggle('hasPanel', isIn);
    this.panel.inert = !isIn;
    this.toggle.hidden = isIn;
  }

  /** Looks for the folder again when it could not be found before. Two searches at once would make two folders. */
  private async folder(): Promise<number> {
    if (this.noteFolderID) return this.noteFolderID;
    // Callers that come during a search share its promise. It is cleared after a failure, too, or
    // each later caller would get the same old error.
    this.folderSearch ??= this.server.folder().finally(() => (this.folderSearch = undefined));
    return (this.noteFolderID = await this.folderSearch);
  }

  private async getNotes(): Promise<Entry[]> {
    const notes = await this.server.notes(await this.folder());
    return notes.map((info) => noteEntry(info, this.host.separator));
  }

  private async saveNote(text: string, edited?: Entry) {
    const { host } = this;
    // An edited note keeps the place where it was written: one from "7" stays at "7" though the
    // learner is at "9" now. One without a place gets the present one.
    const note = joinPlace(text, edited?.place || host.place(), host.separator);
    return this.server.addNote(edited?.id ?? 0, note, await this.folder());
  }

  private drawNote(note: Entry): HTMLElement {
    const { texts } = this.host;
    // The bookmark button has an id because the tab replaces its cards after a change and looks
    // for the focused element by id. The other two have none, so the focus moves to the list.
    const buttons = [
      iconButton('bookmark', note.isBookmarked ? texts.removeBookmark : texts.bookmark, {
        id: `bookmark_${note.id}`,
        className: note.isBookmarked ? 'icon bookmarked' : 'icon',
        onclick: () => void this.notes.change(note, () => this.server.bookmarkNote(note.id)),
      }),
      iconButton('edit', texts.edit, { onclick: () => this.notes.edit(note) }),
      iconButton('delete', texts.delete, {
        onclick: () => void this.notes.change(note, () => this.server.deleteNote(note.id)),
      }),
    ];
    return make(
      'article',
      { className: 'card' },
      this.headingOf(note, this.host.placeLabels.note),
      make('div', { className: 'buttons' }, ...buttons),
      this.ageOf(note),
      make('p', {}, note.text),
    );
  }

  private drawSuggestion(suggestion: Entry): HTMLElement {
    const { author, photo, text } = suggestion;
    // An entry without a photo has "" here and gets the icon. The picture has an empty alt text
    // because the name stands beside it.
    const face = photo
      ? make('img', { src: this.host.photoAddress(photo), alt: '' })
      : make('span', { className: 'face' }, icon('person'));
    return make(
      'article',
      { className: 'card' },
      make('div', { className: 'author' }, face, make('b', {}, author)),
      this.ageOf(suggestion),
      this.headingOf(suggestion, this.host.placeLabels.suggestion),
      make('p', {}, text),
    );
  }

  private ageOf({ time }: Entry): HTMLElement {
    // The age follows the language of the page, and the full time remains as the title.
    const age = dateAgo(time, this.host.texts.justNow, document.documentElement.lang || 'en');
    return make('time', { className: 'small quiet', title: time }, age);
  }

  private headingOf({ about, place }: Entry, label: string): HTMLElement {
    return make('h3', { className: 'small' }, place ? about + label + place : about);
  }
}
