/*
 * Checks the menu rules as plain functions, without Angular: which modules become entries, what
 * they are called and where they lead. One list of modules goes through the table of settings, and
 * the other cases bring their own data.
 */
import type { UserModuleEntry } from '@/core/common/replies';
import { adminMenu, targetOf, userMenu } from './menu-rules';

const module = (Name: string, type = ''): UserModuleEntry => ({
  Name,
  type,
  title: Name,
  path: `/${Name.toLowerCase()}`,
  iconClass: '',
});

describe('the side menu', () => {
  // Mixed cases matter here: 'Support' must go like 'NO MENU', since hidden names are compared in
  // upper case. TAB_MYNETWORK falls by its type, not by its name.
  const modules = [
    module('ELEARN'),
    module('NO MENU'),
    module('Support'),
    module('TAB_MYNETWORK', 'TAB'),
    module('QRCodeScanner'),
    module('CLASSROOMTRAINING'),
  ];

  it.each([
    ['a desktop', false, 'lms.example', ['ELEARN', 'CLASSROOMTRAINING']],
    ['a phone', true, 'lms.example', ['ELEARN', 'QRCodeScanner', 'CLASSROOMTRAINING']],
    ['a domain of its own words', false, 'vqo.example', ['ELEARN', 'INSTRUCTORLEDTRAINING']],
  ])('on %s', (_, hasScanner, domainUrl, labels) => {
    expect(userMenu(modules, { hasScanner, domainUrl }).map(({ label }) => label)).toEqual(labels);
  });

  it('has the scanner on a desktop, too, for whom there is nothing else', () => {
    const menu = userMenu([module('QRCodeScanner')], { hasScanner: false, domainUrl: '' });
    expect(menu).toHaveLength(1);
  });

  it('of an administrator has the top entries alone', () => {
    const entry = { Name: 'USERS', Parent_ID: 0, ImagePath: 'http://lms.example/u.png' };
    // Only Parent_ID 0 counts as a top entry, so 5, which lies under 4, is dropped. The picture
    // loses its 'http:' and follows the protocol of the page.
    const menu = adminMenu(
      [
        { ...entry, Ref_MenuStructure_ID: 4 },
        { ...entry, Ref_MenuStructure_ID: 5, Parent_ID: 4 },
      ],
      false,
    );
    expect(menu).toEqual([
      expect.objectContaining({ path: 'admin/subpagelist/4', image: '//lms.example/u.png' }),
    ]);
  });

  it.each([
    ['report', '', 'userreport'],
    ['/report', 'New', 'userreport'],
    ['report', 'Old', 'report'],
    ['/elearn', '', '/elearn'],
  ])('leads from %s (reports "%s") to %s', (path, mode, target) => {
    expect(targetOf(path, mode)).toBe(target);
  });
});
