/*
 * Puts the notes panel, which is plain DOM code and not an Angular template, into this component's
 * own element. After the first rendering `show` hands `showPanel` all that it needs from the app:
 * translated texts, the learner, a way to post and a way to find photos. Calls of the panel run
 * through the app's `ApiService`, and their failures are reported under the names in `operations`.
 */
import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import {
  ApiService,
  AppSessionObject,
  CommonService,
  enAppSession,
  GlobalErrorHandler,
} from '@/appservices';
import { answerOf } from '@/core/server/answer-of';
import { type PanelData, showPanel } from '@/notes/panel';
import type { PanelTexts } from '@/notes/panel-texts';

/**
 * `_` hands each key back unchanged and only marks it for tools that collect translation keys. The
 * translation itself happens in `show`.
 */
const texts: PanelTexts = {
  notes: _('MYNOTES'),
  suggestions: _('MYSUGGESTION'),
  open: _('NOTES'),
  close: _('CLOSE'),
  add: _('ADD'),
  sort: _('SORTBY'),
  newest: _('SORTBYMOSTRECENT'),
  oldest: _('SORTBYOLDESTFIRST'),
  bookmarked: _('BOOKMARKED'),
  bookmark: _('BOOKMARK'),
  removeBookmark: _('BOOKMARK_REMOVE'),
  edit: _('EDIT'),
  delete: _('DELETE'),
  enterNote: _('ENTERNOTESHERE'),
  enterSuggestion: _('ENTERSUGGESTIONHERE'),
  none: _('NORECORDFOUND'),
  justNow: _('JUST_NOW'),
  notLoaded: _('NOTES_NOT_LOADED'),
  notSaved: _('NOTES_NOT_SAVED'),
  notSent: _('NOTES_NOT_SENT'),
  notDone: _('NOTES_NOT_DONE'),
};

/** How the event log names a failed call. */
const operations: Record<string, string> = {
  'v1/Note/GetFolders': 'getFolderInfo()',
  'v1/Note/SaveFolder': 'createFolder()',
  'v1/Note/GetUserNotes': 'loadNotesData()',
  'v1/Note/SaveNote': 'AddNotes()',
  'v1/Note/SaveNoteUserFlag': 'bookmarkNote()',
  'v1/Note/DeleteNote': 'deleteNote()',
  'v1/Suggestion/GetUserSuggestions': 'loadData()',
  'v1/Suggestion/SaveSuggestion': 'AddSuggestion()',
};

/** The learner's notes and suggestions about the content beside it. */
@Component({
  selector: 'app-listsuggestion',
  template: '',
  styleUrl: '../../../../notes/panel.css',
  // The panel makes elements of its own; launch pages show it in the same looks.
  encapsulation: ViewEncapsulation.None,
})
export class ListSuggestionComponent {
  readonly popSuggestionData = input.required<PanelData>();
  private readonly api = inject(ApiService);
  private readonly common = inject(CommonService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly session = inject(AppSessionObject);
  private readonly translate = inject(TranslateService);

  constructor() {
    // `inject` works only while the component is being constructed, so the element is fetched here
    // and not in the callback.
    const into = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // A required input has no value yet in the constructor, and reading it there would throw. The
    // callback runs once, so an input that changes later does not draw the panel anew.
    afterNextRender(() => this.show(into));
  }

  private show(into: HTMLElement): void {
    const { api, common, errors, session, translate } = this;
    // Translated once, as the panel is drawn: a change of language afterwards does not reach these
    // texts.
    const said = Object.entries(texts).map(([name, key]) => [
      name,
      translate.instant(key as string),
    ]);
    showPanel(this.popSuggestionData(), {
      into,
      texts: Object.fromEntries(said) as PanelTexts,
      learner: { domainId: session.domainId, userCode: session.text(enAppSession.UserCode) },
      // The log gets the operation's name instead of the path: "v1/Note/SaveNote" is reported as
      // "AddNotes()". A path that the table lacks is reported as itself.
      post: (path, body) =>
        errors.watched(
          answerOf(api.post(path, body)),
          'listSuggestion',
          'listSuggestion.component',
          operations[path] ?? path,
        ),
      photoAddress: (photo) => common.addressOnSite(photo),
      // A document knows no places within it.
      separator: '\0',
      place: () => '',
      placeLabels: { note: '', suggestion: '' },
      ready: Promise.resolve(),
    });
  }
}
