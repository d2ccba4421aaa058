// The picker as its host page uses it: through what it puts on the window.
type Call = (...values: unknown[]) => unknown;
/**
 * Looks the function up at the moment of the call, because the window has it only after beforeAll
 * has imported the script.
 */
const call = (name: string, ...values: unknown[]) =>
  (window as unknown as Record<string, Call>)[name]!(...values);

interface Item {
  id: number;
  name: string;
  checked?: boolean;
  sequence?: number;
}
const item = (id: number, name = `n${id}`, checked = false): Item => ({ id, name, checked });
/**
 * The number is copied into the items because build reads it from the first item, not from the
 * master.
 */
const master = (MasterID: number, sequence: number, typeOfView: string, items: Item[]) => ({
  MasterID,
  MasterName: `m${MasterID}`,
  typeOfView,
  Masters: items.map((one) => ({ ...one, sequence })),
});
/**
 * Here the number stands on the record itself, where the rebuilding after a change reads it.
 */
const child = (id: number, sequence: number, typeOfView: string, lstAuthority: Item[]) => ({
  id,
  MasterName: `m${id}`,
  sequence,
  typeOfView,
  lstAuthority,
});

/** What the server was asked, and what it says when a master changes. */
let asked: string[] = [];
/**
 * Keyed by the master that changed. A missing key leaves `d` out of the JSON, which the picker
 * takes as no dependants.
 */
let children: Record<string, unknown[]> = {};
/**
 * Throws on a body of another form. Inside `send` the picker catches that and goes on with no
 * rows, so the request is missing from `asked`.
 */
const searched = (body: string) => /^\{ 'searchString':'(.*)' \}$/.exec(body)![1]!;
/**
 * Has its answer ready as soon as `send` returns, which suits the picker's synchronous requests.
 */
class Server {
  status = 200;
  responseText = '';
  open = vi.fn();
  setRequestHeader = vi.fn();
  send(body: string) {
    asked.push(searched(body));
    // The text before the first "~" is the master, so "7~3,4" answers with children[7].
    this.responseText = JSON.stringify({ d: children[asked.at(-1)!.split('~')[0]!] });
  }
}

const main = document.createElement('div');
main.className = 'Main';
const list = (id: number) => document.querySelector<HTMLSelectElement>(`#select_${id}`)!;
const names = () => [...main.querySelectorAll('.lblMasterName')].map((name) => name.textContent);

function choose(id: number, ...values: number[]): void {
  for (const option of list(id).options) option.selected = values.includes(Number(option.value));
  // Setting `selected` from code fires no event, and the picker listens on the container, so the
  // event is sent by hand and has to bubble.
  list(id).dispatchEvent(new Event('change', { bubbles: true }));
}
function press(node: string): void {
  const labels = [...main.querySelectorAll<HTMLElement>('.authority-tree label')];
  // Clicking a label toggles the box inside it and fires that box's change event, as a user's
  // click would.
  labels.find(({ textContent }) => textContent === node)!.click();
}
function addSwitch(id: string): void {
  const box = Object.assign(document.createElement('input'), { type: 'checkbox', id });
  // Stands outside the container, so emptying the container leaves it alone; beforeEach removes it
  // by resetting the body.
  main.before(box);
  box.checked = true;
}

beforeAll(async () => {
  // The container has to be in the page before the import, because the script attaches its change
  // listener to it once.
  document.body.append(main);
  vi.stubGlobal('XMLHttpRequest', Server);
  await import('./script');
});
beforeEach(() => {
  asked = [];
  children = {};
  // The same element is put back for each test, since the listener hangs on it. A fresh one would
  // leave changes unheard.
  document.body.replaceChildren(main);
  main.replaceChildren();
});
afterAll(() => vi.unstubAllGlobals());

it('shows each master once, in the order of their numbers', () => {
  const lists = [3, 1, 5].map((at) => master(at, at, 'ListView', [item(1)]));
  // Master 9 has no items and gets no block. The second call repeats the three lists, which must
  // not appear twice.
  call('callMasterData', [master(9, 2, 'ListView', []), ...lists]);
  call('callMasterData', [
    ...lists,
    master(4, 4, 'TreeView', [item(1)]),
    master(10, 0, 'ListView', [item(1)]),
    master(6, 6, 'TreeView', [item(1)]),
    master(7, 7, 'Other', [item(1)]),
  ]);
  // Master 4 goes between 3 and 5, master 10 with number 0 comes first, and master 7 is absent
  // because its view is neither a list nor a tree.
  expect(names()).toEqual(['m10', 'm1', 'm3', 'm4', 'm5', 'm6']);
});

it('gives the choices as texts', () => {
  const five = [1, 2, 3, 4, 5].map((id) => item(id));
  call('callMasterData', [master(7, 1, 'ListView', five), master(8, 2, 'ListView', five)]);
  expect(call('getAllMasterandDataIdCommaSeprated')).toBe('');
  choose(7, 3, 4);
  expect(call('getSelectedNodesOfList')).toBe('7~false~false~false~3|4|,8~false~false~false~,');
  expect(call('getAllMasterandDataId')).toBe('7~3|4|,8~,,');
  expect(call('getAllMasterandDataIdCommaSeprated')).toBe('3,4,');

  // Ids 5 and 9 start ticked and 11 does not, which shows that trees take over the server's marks.
  const tree = [5, 9, 11].map((id) => item(id, `t${id}`, id < 10));
  call('callMasterData', [master(12, 3, 'TreeView', tree)]);
  expect(call('getCheckedNodesofTree')).toBe('12~false~false~false~,5|9|,');
  expect(call('getAllMasterandDataIdCommaSeprated')).toBe('3,4,5,9');
  expect(call('getSingleMasterandDataIdCommaSeprated', 'm7')).toBe('3,4,');
  expect(call('getSingleMasterandDataIdCommaSeprated', 'm12')).toBe(',5,9');
  expect(call('getSingleMasterandDataNameCommaSeprated', 'm12')).toBe(',t5,t9');
  // Four of five options set the third flag, because one place is counted for "NA"; choosing all
  // five clears it.
  choose(7, 1, 2, 3, 4);
  expect(call('getSelectedNodesOfList')).toMatch(/^7~false~false~true~/);
  choose(7, 1, 2, 3, 4, 5);
  expect(call('getSelectedNodesOfList')).toMatch(/^7~false~false~false~/);
});

it('rebuilds what depends on a choice, and ends also where masters name each other', () => {
  call('callMasterData', [
    master(7, 1, 'ListView', [item(3), item(4)]),
    master(8, 2, 'ListView', [item(1)]),
    master(9, 3, 'ListView', [item(1)]),
  ]);
  children = {
    7: [
      child(8, 2, 'ListView', [item(6, 'six', true), item(0, 'NA', true)]),
      child(9, 3, 'ListView', []),
    ],
    8: [child(7, 1, 'ListView', [item(3, 'n3', true)])],
  };
  choose(7, 3, 4);
  // The change in 7 rebuilds 8 with "six" chosen, and that rebuilding asks for 8 in turn. Its
  // answer names 7, which is still leading, so the chain stops after two requests. List 9 came
  // back empty and is gone.
  expect(asked).toEqual(['7~3,4', '8~6']);
  expect(names()).toEqual(['m7', 'm8']);
  expect([...list(8).options].map(({ text, hidden }) => [text, hidden])).toEqual([
    ['six', false],
    ['NA', true],
  ]);
  expect(document.querySelector<HTMLInputElement>('#selectAll_8')!.checked).toBe(true);
  // With nothing chosen there is no first value, so no request goes out.
  choose(7);
  expect(asked).toHaveLength(2);
});

it('lets a tree lead others only where its switch is on, but always when its last mark goes', async () => {
  const fetched = vi.fn((_path: string, { body }: { body: string }) => {
    asked.push(searched(body));
    return Promise.resolve(Response.json({ d: [child(8, 1, 'ListView', [item(2, 'two', true)])] }));
  });
  vi.stubGlobal('fetch', fetched);
  call('callMasterData', [
    master(7, 1, 'ListView', [item(3), item(4)]),
    master(8, 2, 'ListView', [item(1)]),
    master(12, 3, 'TreeView', [item(5, 'five'), item(9, 'nine')]),
  ]);
  press('five');
  // Without a ticked Master_12 box, a tick in the tree asks for nothing.
  expect(asked).toEqual([]);
  addSwitch('Master_12');
  press('nine');
  expect(asked).toEqual(['12~,5,9']);
  expect(document.querySelector<HTMLInputElement>('#selectAll_12')!.checked).toBe(true);

  choose(7, 3, 4);
  // Clears "nine" while "five" is still ticked, so that the next press takes away the last mark.
  press('nine');
  asked = [];
  press('five');
  // The lists' own text comes first, then the tree and the node just cleared.
  expect(asked).toEqual(['7~3|4|,8~,,,12~5']);
  // This path uses fetch and finishes later, so the test waits for the new option. The list is
  // built as a new one, which is why its checked item is not selected.
  await vi.waitFor(() => expect(list(8).options[0]!.text).toBe('two'));
  expect(list(8).selectedOptions).toHaveLength(0);
});

it('selects all: of a saved list with its dependants, of others alone', () => {
  call('callMasterData', [
    master(7, 1, 'ListView', [item(3), item(4)]),
    master(12, 3, 'TreeView', [item(5), item(9)]),
  ]);
  for (const id of [7, 12]) document.querySelector<HTMLElement>(`#selectAll_${id}`)!.click();
  expect(call('getAllMasterandDataIdCommaSeprated')).toBe('3,4,5,9');
  // Neither box has asked the server: the new list sends no change event of its own, and checkAll
  // does not call the tree's listener.
  expect(asked).toEqual([]);
  call('createListForAuthorityOnEdit', 8, 'saved', 2, [item(1, 'one', true), item(2)]);
  expect(list(8).selectedOptions).toHaveLength(1);
  document.querySelector<HTMLElement>('#selectAll_8')!.click();
  // A saved list does send its change event, so all its values go out in one request.
  expect(asked).toEqual(['8~1,2']);
});

it('names stay texts, and what was opened to be read only can be read only', () => {
  call('callMasterDataOnEditExecutive', '', '', 1, 'a', '', 'Get', 1);
  call('createListForAuthorityOnEdit', 8, '<b>x</b>', 2, [item(1, '<i>y</i>', true)]);
  call('createhtmlForList', 9, 'later', 3, [item(1)]);
  expect(main.querySelector('b, i')).toBeNull();
  expect(list(8).closest('fieldset')!.disabled).toBe(true);
  expect(list(9).closest('fieldset')).toBeNull();
  // The flag lives on the window and beforeEach does not reset it, so it is put back here.
  call('callMasterDataOnEditExecutive', '', '', 1, 'a', '', 'Get', 0);
});
