/*
 * Holds the learner fixed at one master, Role with the value Nurse, and varies the setting alone:
 * the first row names that pair and spares the second factor, while another value, another master
 * and unusable text don't.
 */
import { isExempt } from './exemption';

describe('the second factor is spared', () => {
  const nurse = [{ UserMaster_Name: 'Role', UserMasterData_Name: 'Nurse' }];
  it.each([
    [
      'for a listed master in any letter case',
      '[{"ROLE":[{"data":"doctor"},{"data":"nurse"}]}]',
      true,
    ],
    ['for no other value', '[{"Role":[{"data":"doctor"}]}]', false],
    ['for no master that the learner lacks', '[{"Site":[{"data":"Nurse"}]}]', false],
    ['for nobody by an empty list', '[]', false],
    ['for nobody by a list that can not be read', '[{', false],
    ['for nobody without a list', 'NA', false],
  ])('%s', (_, setting, exempt) => expect(isExempt(setting, nurse)).toBe(exempt));
});
