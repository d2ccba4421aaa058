/*
 * Checks when trainers are offered codes: the layout "template6" is enough by itself, while
 * "template5" also needs the scanner's module among the switches.
 */
import { TestBed } from '@angular/core/testing';
import { MultiTenancy } from '@/appservices';
import { signIn } from '@/core/testing';
import { TrainingCalenderService } from '../training-calender-service';
import { TrainingActions } from './training-actions';

it.each([
  ['template5', 'Library', false],
  ['template5', 'QR code scanner', true],
  ['template6', 'Library', true],
])('in the layout %s with the module "%s" trainers have codes: %s', async (...row) => {
  const [template, module, expected] = row;
  signIn({
    switches: [['chkModules', module]],
    providers: [TrainingActions, TrainingCalenderService],
  });
  // The layout is in place before `TrainingActions` is created and `hasQrCodes` is first read.
  TestBed.inject(MultiTenancy).currentDomainTemplate = template;
  const { hasQrCodes } = TestBed.inject(TrainingActions);
  await new Promise((ready) => setTimeout(ready));
  expect(hasQrCodes()).toBe(expected);
});
