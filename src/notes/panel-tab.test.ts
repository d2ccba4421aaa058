/*
 * Drives a PanelTab through its own form and message, with loading and saving replaced by promises
 * that each test settles. The cases are those where answers come late, get lost or cross each
 * other: the tab has to show what the server holds, keep a text that was not saved and tell why.
 * Most of them load a first list, swap what the next load returns, act, and compare the message,
 * the field or the calls.
 */
import { noteEntry } from './panel-entries';
import { PanelTab } from './panel-tab';
import type { PanelTexts } from './panel-texts';

const note = (NoteId: number, Note: string, isBookmarked = false) =>
  noteEntry(
    {
      NoteId,
      Note,
      NoteOn: '',
      ReferenceObjectName: '',
      SubReferenceObjectName: '',
      objNoteUserFlagInfoList: isBookmarked ? [{}] : [],
    },
    '#',
  );
type Notes = ReturnType<typeof note>[];

const setUp = (parts: Pick<ConstructorParameters<typeof PanelTab>[0], 'load' | 'save'>) =>
  new PanelTab({
    texts: { notSent: 'Not sent', notDone: 'Not done' } as PanelTexts,
    ids: { container: 'a', input: 'b', list: 'c' },
    placeholder: '',
    hasBookmarks: true,
    draw: ({ text }) => Object.assign(document.createElement('article'), { textContent: text }),
    setSaving: () => undefined,
    ...parts,
  });
/**
 * A timer runs after the promise callbacks that are already due, so a chain of settled answers has
 * gone through by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const send = (tab: PanelTab) => {
  // The form's handler does not hand out the promise of its submit, so the test waits for the
  // effects instead.
  tab.container.querySelector('form')!.dispatchEvent(new Event('submit'));
  return settle();
};
const messageOf = (tab: PanelTab) => tab.container.querySelector<HTMLElement>('[role=alert]')!;

it('a list that comes late hides neither a new note nor why one was not saved', async () => {
  const lists: ((notes: Notes) => void)[] = [];
  const answers = [{ Status: 0, Message: 'Your folder is full.' }, { Status: 1 }];
  const tab = setUp({
    load: () => new Promise((resolve) => lists.push(resolve)),
    save: () => Promise.resolve(answers.shift()!),
  });
  const message = messageOf(tab);

  void tab.reload();
  tab.input.value = 'Precious';
  await send(tab);
  // The refused text started no reload, so this list still counts; it may clear a loading error
  // but not the reason of the refusal.
  lists[0]!([]);
  await settle();
  expect([message.textContent, message.hidden]).toEqual(['Your folder is full.', false]);

  void tab.reload();
  await send(tab);
  expect([message.hidden, tab.input.value]).toEqual([true, '']);
  // lists[1] belongs to the reload by hand, lists[2] to the one after the save. The older one
  // answers last and must not empty the list.
  lists[2]!([note(1, 'Precious')]);
  lists[1]!([]);
  await settle();
  expect(tab.container.querySelector('article')?.textContent).toBe('Precious');
});

describe('when the answer gets lost', () => {
  const lost = () => Promise.reject<never>(new Error('lost'));
  const [old, edited] = [note(1, 'Old'), note(1, 'New')];

  it.each([
    ['a bookmark that arrived', [note(1, 'Old', true)], ''],
    ['a bookmark that did not', [old], 'Not done'],
    ['a note that is gone', [], ''],
  ])('%s is told as the server has it', async (_, now, text) => {
    let notes = [old];
    const tab = setUp({ load: () => Promise.resolve(notes), save: lost });
    await tab.reload();
    // From here on the server has what the lost request left behind, and the reload after the
    // failure finds it.
    notes = now;
    await tab.change(old, lost);
    expect(messageOf(tab).textContent).toBe(text);
  });

  // In the second case the id stays 1, but no entry read "New" before, so the text counts as
  // arrived.
  it.each([
    ['that arrived is not asked for again', [old, note(2, 'New')], '', ''],
    ['that changed one is not asked for again', [edited], '', ''],
    ['that did not stays in its field', [old], 'New', 'Not sent'],
  ])('a text %s', async (_, now, left, text) => {
    let notes = [old];
    const tab = setUp({ load: () => Promise.resolve(notes), save: lost });
    await tab.reload();
    notes = now;
    tab.input.value = 'New';
    await send(tab);
    expect([tab.input.value, messageOf(tab).textContent]).toEqual([left, text]);
  });
});

it('a note that is deleted while it is edited becomes another one', async () => {
  let notes = [note(1, 'Old')];
  const save = vi.fn(() => Promise.resolve({ Status: 1 }));
  const tab = setUp({ load: () => Promise.resolve(notes), save });
  await tab.reload();
  tab.edit(notes[0]!);
  notes = [];
  await tab.change(note(1, 'Old'), () => Promise.resolve());
  // The field still holds "Old", but id 1 is no longer in the list, so nothing is passed as the
  // edited note.
  await send(tab);
  expect(save).toHaveBeenCalledWith('Old', undefined);
});

it('a bookmark that is pressed twice is set once', async () => {
  const tab = setUp({ load: () => Promise.resolve([]), save: () => Promise.reject(new Error()) });
  const turn = vi.fn(() => Promise.resolve());
  // The first call marks id 1 before it waits for anything, so the second returns at once. The
  // mark goes when the first is done.
  const presses = [1, 2].map(() => tab.change(note(1, 'Old'), turn));
  await Promise.all(presses);
  expect(turn).toHaveBeenCalledOnce();
  await tab.change(note(1, 'Old'), turn);
  expect(turn).toHaveBeenCalledTimes(2);
});
