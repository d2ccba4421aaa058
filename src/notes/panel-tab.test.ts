import { noteEntry } from './panel-entries';
import { PanelTab } from './panel-tab';
import type { PanelTexts } from './panel-texts';

const note = (NoteId: number, Note: string) =>
  noteEntry({ NoteId, Note, NoteOn: '', ReferenceObjectName: '', SubReferenceObjectName: '' }, '#');

it('a list that comes late hides neither a new note nor why one was not saved', async () => {
  const lists: ((notes: ReturnType<typeof note>[]) => void)[] = [];
  const answers = [{ Status: 0, Message: 'Your folder is full.' }, { Status: 1 }];
  const tab = new PanelTab({
    texts: {} as PanelTexts,
    ids: { container: 'a', input: 'b', list: 'c' },
    placeholder: '',
    hasBookmarks: true,
    load: () => new Promise((resolve) => lists.push(resolve)),
    save: () => Promise.resolve(answers.shift()!),
    draw: ({ text }) => Object.assign(document.createElement('article'), { textContent: text }),
    setSaving: () => undefined,
  });
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  const send = () => {
    tab.container.querySelector('form')!.dispatchEvent(new Event('submit'));
    return settle();
  };
  const message = tab.container.querySelector<HTMLElement>('[role=alert]')!;

  void tab.reload();
  tab.input.value = 'Precious';
  await send();
  lists[0]!([]);
  await settle();
  expect([message.textContent, message.hidden]).toEqual(['Your folder is full.', false]);

  void tab.reload();
  await send();
  expect([message.hidden, tab.input.value]).toEqual([true, '']);
  lists[2]!([note(1, 'Precious')]);
  lists[1]!([]);
  await settle();
  expect(tab.container.querySelector('article')?.textContent).toBe('Precious');
});
