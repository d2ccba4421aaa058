/*
 * Runs the real notes panel inside its component, with only the server's answers made up. `show`
 * renders it for a given need and returns the panel's element along with the record of calls. The
 * tests then use the panel's own fields and forms, and look at what was sent and what the learner
 * sees.
 */
import { TestBed } from '@angular/core/testing';
import { GlobalErrorHandler } from '@/appservices';
import { signIn } from '@/core/testing';
import { ListSuggestionComponent } from './list-suggestion.component';

const about = { ReferenceModule: 'LEARNINGPATH', ReferenceObject: '7' };

/**
 * Answers given by a test come last and so replace the usual ones of the same name.
 */
function show(PanelNeed: string, answers: Record<string, unknown> = {}) {
  const page = signIn({
    answers: {
      GetFolders: { objFolderInfoList: [] },
      SaveFolder: { objFolderInfo: { FolderId: 9 } },
      GetUserNotes: { objNoteInfoList: [{ NoteId: 3, Note: 'Ask Priya', NoteOn: '01/02/2027' }] },
      GetUserSuggestions: { objSuggestionInfoList: [] },
      SaveNote: { Status: 1 },
      ...answers,
    },
  });
  const fixture = TestBed.createComponent(ListSuggestionComponent);
  fixture.componentRef.setInput('popSuggestionData', { ...about, PanelNeed });
  fixture.detectChanges();
  return { ...page, panel: fixture.nativeElement as HTMLElement };
}
/**
 * The panel's calls follow one another, and nothing tells the test when the last one is through,
 * so it waits a moment.
 */
const settled = () => new Promise((done) => setTimeout(done, 20));

it('notes lie in a folder of their own, made at the first visit', async () => {
  const { asked, panel } = show('NOTES,SUGGESTION');
  await settled();
  expect(panel.textContent).toContain('Ask Priya');
  // `FolderId` 0 asks for a new folder. The server's answer gives it the number 9, which the note
  // saved below has to carry.
  expect(asked('SaveFolder')[0]!.body).toEqual({
    objFolderInfo: { FolderId: 0, ...about },
    Ref_Domain_ID: '1',
  });

  const field = panel.querySelector<HTMLInputElement>('#userAddNote')!;
  field.value = 'Read again';
  // Unlike `submit`, this fires the form's submit event, which the panel needs in order to notice.
  field.form!.requestSubmit();
  await settled();
  expect(asked('SaveNote')[0]!.body).toMatchObject({
    objNoteInfo: { NoteId: 0, Note: 'Read again', FolderId: 9 },
  });
  // The field is emptied once the note is saved; the next test shows that a failure leaves the
  // text there.
  expect(field.value).toBe('');
});

it('a text that the server does not take stays', async () => {
  const { panel } = show('SUGGESTION', { SaveSuggestion: new Error('503') });
  // Only listens: the real `logError` still runs.
  const log = vi.spyOn(TestBed.inject(GlobalErrorHandler), 'logError');
  await settled();
  const field = panel.querySelector<HTMLInputElement>('#userAddComment')!;
  field.value = 'Shorter, please';
  field.form!.requestSubmit();
  await settled();
  expect(field.value).toBe('Shorter, please');
  expect(panel.querySelector('[role=alert]:not([hidden])')?.textContent).toBe('NOTES_NOT_SENT');
  const place = ['listSuggestion', 'listSuggestion.component', 'AddSuggestion()'];
  expect(log.mock.calls).toEqual([[new Error('503'), ...place]]);
});

it('without a need there is no panel, and nothing is asked', () => {
  const { calls, panel } = show('');
  expect([panel.childElementCount, calls]).toEqual([0, []]);
});
