import { TestBed } from '@angular/core/testing';
import { Switches } from './switches';
import { signIn } from '../testing';

it('gives the checked boxes of a switch, in whatever letters its key is stored', () => {
  signIn({
    switches: [
      ['CHKMODULES', 'LMS'],
      ['CHKMODULES', 'TMS'],
    ],
  });
  const switches = TestBed.inject(Switches);
  expect(switches.checked('chkModules')).toEqual(['LMS', 'TMS']);
  expect(switches.checked('chkPanels')).toEqual([]);
});

it('knows which switches are on', () => {
  signIn({
    switches: [
      ['RBTMAPENABLE', 'yes'],
      ['rbtPayment', 'No'],
    ],
  });
  const switches = TestBed.inject(Switches);
  expect(
    (['rbtMapEnable', 'rbtPayment', 'rbtIsMPIN'] as const).map((key) => switches.isOn(key)),
  ).toEqual([true, false, false]);
});
