/*
 * Checks which listener gets a search text and when a text is kept, then how a flat list becomes a
 * tree that is cut down to its hits.
 */
import { GlobalSearchWrapper, TreeSearchService } from './search';

// After `unSubscribe` nobody listens, so "waiting" replaces "overtaken" as the one kept text.
// "opening" takes it on subscribing, which leaves nothing for "next".
it('hands searches in order to the page that listens last, and loses none with an error', () => {
  const relay = new GlobalSearchWrapper();
  const heard: string[] = [];
  const listen = (page: string) =>
    relay.watchSearchString().subscribe(({ text }) => heard.push(`${page} ${text}`));
  relay.search('too early');
  listen('old');
  relay.search('fire');
  listen('new');
  relay.search('safety');
  relay.search('health');
  relay.unSubscribe();
  relay.search('too late');
  relay.searchOnOpen('overtaken');
  relay.searchOnOpen('waiting');
  listen('opening');
  relay.searchOnOpen('more');
  listen('next');
  expect(heard).toEqual([
    'old fire',
    'new safety',
    'new health',
    'opening waiting',
    'opening more',
  ]);
});

it('finds items in a tree, case-blind, with their ancestors', () => {
  const service = new TreeSearchService();
  const item = (id: number, parent: number, name: string) => ({ id, parent, name });
  // "Fire drill" comes before its parent on purpose: the order must not matter. Parent 0 is not
  // listed, so "Health" is the root.
  const tree = service.toTree(
    [item(3, 2, 'Fire drill'), item(1, 0, 'Health'), item(2, 1, 'Safety'), item(4, 1, 'Food')],
    'id',
    'parent',
  );
  expect(service.search(tree, 'name', 'FIRE')).toEqual([
    {
      item: item(1, 0, 'Health'),
      children: [
        {
          item: item(2, 1, 'Safety'),
          children: [{ item: item(3, 2, 'Fire drill'), children: [] }],
        },
      ],
    },
  ]);
  expect(service.search(tree, 'name', 'water')).toEqual([]);
});
