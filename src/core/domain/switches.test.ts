import { TestBed } from '@angular/core/testing';
import { Switches } from './switches';
import { signIn } from '../testing';

it('gives the checked boxes of a switch, in whatever letters its key is stored', async () => {
  signIn({
    switches: [
      ['CHKMODULES', 'LMS'],
      ['CHKMODULES', 'TMS'],
    ],
  });
  const switches = TestBed.inject(Switches);
  expect(await switches.checked('chkModules')).toEqual(['LMS', 'TMS']);
  expect(await switches.checked('chkPanels')).toEqual([]);
});
