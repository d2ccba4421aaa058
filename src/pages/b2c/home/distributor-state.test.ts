/*
 * Checks that a choice of partner kind or person kind is logged without any of the codes typed so
 * far.
 */
import { TestBed } from '@angular/core/testing';
import { LoggingService } from '@/appservices';
import { signIn } from '@/core/testing';
import { PartnerKind, PersonKind } from '../consumerservices/consumer-services.exports';
import { DistributorState } from './distributor-state';

it('names nobody to the analytics services who only chooses by what to sign in', () => {
  const setEventslog = vi.fn();
  signIn({
    providers: [DistributorState, { provide: LoggingService, useValue: { setEventslog } }],
  });
  const state = TestBed.inject(DistributorState);
  // A code is typed first, so that there is something that could slip into the events; the empty
  // object at the end of each call shows that it doesn't.
  state.digits.set('47');
  state.choosePartnerKind(PartnerKind.RIA);
  state.choosePersonKind(PersonKind.Mobile);
  expect(setEventslog.mock.calls).toEqual([
    ['event_distributor_ria', 'SUCCESS', '', {}],
    ['event_distributor_mobile', 'SUCCESS', 'Mobile', {}],
  ]);
});
