/*
 * Checks how the setting rbtLeftMenuToggle decides whether the side menu is offered and whether it
 * begins folded. Each case signs in with the setting, runs SideMenu.start() and reads the folded
 * state from CommonService, which SideMenu writes to.
 */
import { TestBed } from '@angular/core/testing';
import { CommonService } from '../common/common-service';
import { signIn } from '@/core/testing';
import { providePhone } from '@/device/testing';
import { SideMenu } from './side-menu';

async function start(toggle: string, { onPhone = false } = {}) {
  signIn({
    switches: [['rbtLeftMenuToggle', toggle]],
    providers: onPhone ? [providePhone()] : [],
  });
  const menu = TestBed.inject(SideMenu);
  await menu.start();
  return { menu, common: TestBed.inject(CommonService) };
}

it.each([
  ['Open', {}, { isOffered: true, isNarrow: false }],
  ['Closed', {}, { isOffered: true, isNarrow: true }],
  ['Closed', { onPhone: true }, { isOffered: true, isNarrow: false }],
  ['Hide', {}, { isOffered: false, isNarrow: false }],
])('"%s" %j: the menu begins as %j', async (toggle, where, expected) => {
  const { menu, common } = await start(toggle, where);
  expect({ isOffered: menu.isOffered(), isNarrow: common.isMenuHide }).toEqual(expected);
});

// The setting is still "Closed" at the second start, but begin() folds the menu only while
// hasStarted is false, so isMenuHide keeps the learner's value.
it('a menu that the learner has unfolded stays so from page to page', async () => {
  const { menu, common } = await start('Closed');
  common.isMenuHide = false;
  await menu.start();
  expect(common.isMenuHide).toBe(false);
});
