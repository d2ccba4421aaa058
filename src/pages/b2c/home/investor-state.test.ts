/*
 * Checks that an answer about one address isn't shown as a mistake of another that was typed while
 * the server was looking.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { ConsumerSignIn } from '../consumerservices/consumer-services.exports';
import { InvestorState } from './investor-state';

it('says of no address that it is unknown but of the one that was asked about', async () => {
  const Message = 'User Login Failed. Please Check Username and Password.';
  const askStanding = async () => ({ Message });
  signIn({ providers: [InvestorState, { provide: ConsumerSignIn, useValue: { askStanding } }] });
  const state = TestBed.inject(InvestorState);
  state.type('nroa@mail.example');
  // Not awaited yet: the address must change between the question and its answer.
  const answered = state.check();
  state.type('nora@mail.example');
  await answered;
  expect(state.emailMistake()).toBe('');
  state.type('nroa@mail.example');
  await state.check();
  expect(state.emailMistake()).toBe('EMAILNOTREGISTERED');
});
