/*
 * Runs a Squire rich text editor as the place for a written answer, with a toolbar, a character
 * count and the answer given out as HTML. One table of tools both draws the buttons and names the
 * tags that are looked up for their pressed state. Squire exists only after the first render, and
 * the starting text is read once at that moment, so a later change of that input does not reach
 * the editor. From then on edits pass through the input event to the comparison with the last
 * known HTML and out to the parent, while cursor moves only refresh the pressed buttons.
 */
import {
  afterNextRender,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import Squire from 'squire-rte';
import { cleanMarkup } from '@/ui/markup/clean-markup';

interface Tool {
  text: string;
  /** Drawn on 24 by 24. */
  lines: string;
  /** The elements that the text then lies in. */
  tag?: string;
  /**
   * The flag tells whether the selection has this tool's own tag; for a tool without a tag it is
   * false at every press.
   */
  use: (editor: Squire, isOn: boolean) => Squire;
}

/**
 * Each inner array becomes one group in the toolbar. The template tracks buttons by their text
 * key, so keys must differ within a group, and the marker function around them lets the
 * translation tools find them.
 */
const tools: Tool[][] = [
  [
    {
      text: _('BOLD'),
      lines: 'M7 5h6a3.500 3.500 0 0 1 0 7H7zM7 12h7a3.500 3.500 0 0 1 0 7H7z',
      tag: 'B',
      use: (editor, isOn) => (isOn ? editor.removeBold() : editor.bold()),
    },
    {
      text: _('ITALIC'),
      lines: 'M10 5h8M6 19h8M14 5l-4 14',
      tag: 'I',
      use: (editor, isOn) => (isOn ? editor.removeItalic() : editor.italic()),
    },
    {
      text: _('UNDERLINE'),
      lines: 'M7 4v7a5 5 0 0 0 10 0V4M6 20h12',
      tag: 'U',
      use: (editor, isOn) => (isOn ? editor.removeUnderline() : editor.underline()),
    },
  ],
  [
    {
      text: _('BULLETS'),
      lines: 'M9 6h11M9 12h11M9 18h11M4.500 6h0M4.500 12h0M4.500 18h0',
      tag: 'UL',
      use: (editor, isOn) => (isOn ? editor.removeList() : editor.makeUnorderedList()),
    },
    {
      text: _('NUMBERS'),
      lines: 'M10 6h10M10 12h10M10 18h10M4 4.500l1.500-.5v4M3.500 14.500h3l-3 4.500h3',
      tag: 'OL',
      // In a bulleted list the flag is false here, because it asks for OL and not UL, so pressing
      // this turns the bullets into numbers instead of removing the list.
      use: (editor, isOn) => (isOn ? editor.removeList() : editor.makeOrderedList()),
    },
    {
      text: _('LESS_INDENT'),
      lines: 'M4 5h16M11 10h9M11 14h9M4 19h16M7 9.500 4.500 12 7 14.500',
      // Inside a list item the level of the list changes; elsewhere the same button works on the
      // quote level, which is how Squire indents plain paragraphs.
      use: (editor) =>
        editor.hasFormat('LI') ? editor.decreaseListLevel() : editor.decreaseQuoteLevel(),
    },
    {
      text: _('MORE_INDENT'),
      lines: 'M4 5h16M11 10h9M11 14h9M4 19h16M4.500 9.500 7 12l-2.500 2.500',
      use: (editor) =>
        editor.hasFormat('LI') ? editor.increaseListLevel() : editor.increaseQuoteLevel(),
    },
  ],
  [
    {
      text: _('ALIGN_START'),
      lines: 'M4 5h16M4 10h10M4 15h16M4 20h10',
      use: (editor) => editor.setTextAlignment('start'),
    },
    {
      text: _('ALIGN_CENTER'),
      lines: 'M4 5h16M7 10h10M4 15h16M7 20h10',
      use: (editor) => editor.setTextAlignment('center'),
    },
  ],
  [
    {
      text: _('UNDO'),
      lines: 'M9 6 4.500 10.500 9 15M5 10.500h9a5 5 0 0 1 0 10h-3',
      use: (editor) => editor.undo(),
    },
    {
      text: _('REDO'),
      lines: 'M15 6l4.500 4.500L15 15M19 10.500h-9a5 5 0 0 0 0 10h3',
      use: (editor) => editor.redo(),
    },
  ],
];

/** Where a learner writes an answer in their own words. It loads with the first question that needs it. */
@Component({
  selector: 'app-quiz-essay',
  imports: [TranslatePipe],
  template: `
    <div class="tools" role="toolbar" [attr.aria-label]="'TEXT_TOOLS' | translate">
      @for (group of groups; track $index) {
        <span role="group">
          @for (tool of group; track tool.text) {
            <button
              type="button"
              class="icon"
              [attr.aria-label]="tool.text | translate"
              [title]="tool.text | translate"
              [attr.aria-pressed]="tool.tag ? active().has(tool.tag) : null"
              (mousedown)="$event.preventDefault()"
              (click)="use(tool)"
            >
              <svg viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="tool.lines" /></svg>
            </button>
          }
        </span>
      }
    </div>
    <div
      #place
      class="text"
      role="textbox"
      aria-multiline="true"
      [attr.aria-labelledby]="labelledBy()"
    ></div>
    <p class="small quiet">{{ 'CHARACTERS' | translate: { count: length() } }}</p>
  `,
  styleUrl: './essay.component.css',
  // The editor makes the text's elements; the styles keep to this control by its name.
  encapsulation: ViewEncapsulation.None,
})
export class QuizEssayComponent {
  readonly labelledBy = input.required<string>();
  /** What stands there at first, as HTML. */
  readonly text = input('');
  readonly changed = output<string>();

  protected readonly groups = tools;
  /** What the cursor lies in. */
  protected readonly active = signal<ReadonlySet<string>>(new Set());
  /** Without blanks and lines. */
  protected readonly length = signal(0);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  /**
   * Set in the first render callback, so nothing may use it before that.
   */
  private editor!: Squire;
  /**
   * The HTML last loaded or reported, against which the next report of the editor is compared.
   */
  private known = '';

  constructor() {
    // Must be fetched here, since the render callback runs outside the injection context.
    const destroyed = inject(DestroyRef);
    afterNextRender(() => {
      const editor = new Squire(this.place().nativeElement, {
        blockTag: 'P',
        // HTML that Squire takes in, by loading or by pasting, goes through this function before
        // it becomes part of the text.
        sanitizeToDOMFragment: (html) => cleanMarkup(html) as DocumentFragment,
      });
      this.editor = editor;
      editor.setHTML(this.text());
      // Read back from the editor and not taken from the input, because Squire rewrites what it
      // loads: bare text comes back wrapped in a P. Comparing with the input would report a change
      // that the learner never made.
      this.known = editor.getHTML();
      this.count();
      editor.addEventListener('input', () => this.hear());
      editor.addEventListener('pathChange', () => this.look());
      destroyed.onDestroy(() => editor.destroy());
    });
  }

  protected use(tool: Tool): void {
    // The command works on the selection in the text, so the text needs the focus first. The
    // template also stops the button's mousedown from taking it away.
    this.editor.focus();
    // Asks the editor itself and not the stored set, so the choice between adding and removing
    // rests on the selection as it is now.
    tool.use(this.editor, !!tool.tag && this.editor.hasFormat(tool.tag));
    this.look();
  }

  /** The editor also reports what it has put right itself. */
  private hear(): void {
    const html = this.editor.getHTML();
    // Without this stop, a report that leaves the HTML as it was would reach the parent as a new
    // answer.
    if (html === this.known) return;
    this.known = html;
    this.count();
    this.changed.emit(html);
  }

  private count(): void {
    // White space and zero-width spaces, which Squire may insert to hold the cursor, do not count:
    // "a b c" gives 3. Length is in UTF-16 units, so many emoji count as 2 or more.
    this.length.set(this.place().nativeElement.textContent.replace(/[\s\u200b]/g, '').length);
  }

  private look(): void {
    // Tools without a tag drop out here. With the cursor in bold text inside a bulleted list, the
    // set becomes B and UL.
    const tags = tools.flat().flatMap(({ tag }) => tag ?? []);
    this.active.set(new Set(tags.filter((tag) => this.editor.hasFormat(tag))));
  }
}
