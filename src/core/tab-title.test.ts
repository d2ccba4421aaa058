/*
 * Feeds one run of changes to nameTab, which keeps its names between calls, so each title builds
 * on those before; an empty `own` restores the joined title.
 */
import { nameTab } from './tab-title';

it('the tab says what the page is called and whose it is, as far as that is known', () => {
  document.title = 'Learning';
  const titles = [
    {},
    { owner: 'Acme' },
    { page: 'Reports' },
    { page: 'Acme' },
    { page: 'Fire', own: 'Learn about fire' },
    { page: 'Courses', own: '' },
  ].map((names) => {
    nameTab(names);
    return document.title;
  });
  expect(titles).toEqual([
    'Learning',
    'Acme',
    'Reports - Acme',
    'Acme',
    'Learn about fire',
    'Courses - Acme',
  ]);
});
