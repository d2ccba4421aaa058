/*
 * Puts Proofs together with chosen switches and a chosen server answer, and checks to whom
 * secondFactor sends the code, or that it asks for none.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { Proofs } from './proofs';

const bob = { UserCode: 'bob', Email: 'team@firm.example' };

/**
 * `here` is what the server answers when asked whether this network needs a code.
 */
async function asked(
  switches: Record<string, string>,
  { result = bob, here = true as unknown } = {},
) {
  // The row's switches come last, so a row can turn the "Yes" into "No".
  signIn({
    switches: Object.entries({ rbtTwoFactorAuthentication: 'Yes', ...switches }),
    answers: { showtwofactorbasedonip: here },
  });
  return (await TestBed.inject(Proofs).secondFactor(result))?.owner;
}

describe('a second factor', () => {
  const byAddress = { RequestedID: 'team@firm.example', RequestedBy: 'USEREMAIL' };
  const byCode = { RequestedID: 'bob', RequestedBy: 'USERCODE' };
  const nurses = '[{"Role":[{"data":"Nurse"}]}]';
  const nurse = {
    ...bob,
    UserMasters: [{ UserMaster_Name: 'Role', UserMasterData_Name: 'Nurse' }],
  };

  it.each([
    ['goes to the address', {}, {}, byAddress],
    ['goes to one of those who share it', { rbtUsersWithSameEmailID: 'Yes' }, {}, byCode],
    ['goes to who has no address', {}, { result: { ...bob, Email: '' } }, byCode],
    ['is wanted when the server can not tell', {}, { here: new Error('down') }, byAddress],
    ['is not wanted from this network', {}, { here: false }, undefined],
    ['is spared some', { txt2FAwhitelistingforUM: nurses }, { result: nurse }, undefined],
    ['is not wanted', { rbtTwoFactorAuthentication: 'No' }, {}, undefined],
  ])('%s', async (_, switches, facts, owner) => {
    const found = await asked(switches, facts);
    // The owner also carries Flag and Type, which are the same in every case and aren't compared
    // here.
    if (owner) expect(found).toMatchObject(owner);
    else expect(found).toBeUndefined();
  });
});
