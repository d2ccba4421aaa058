/*
 * Checks how a listed row becomes a certificate: only a class has its name cut at the first "~",
 * and a missing id becomes 0.
 */
import { certificateOf } from './achievement';

// Kinds match by exact case, so 'lp' falls back to 'TMS'.
it.each([
  ['LMS', 'Fire ~ basics', 'LMS', 'Fire ~ basics'],
  ['AMS', 'Fire', 'AMS', 'Fire'],
  ['LP', 'Warden~2027', 'LearningPath', 'Warden~2027'],
  ['TMS', 'First aid~FA-3~b', 'TMS', 'First aid'],
  ['lp', 'First aid', 'TMS', 'First aid'],
])('%s "%s" gets a certificate for %s "%s"', (type, name, ModuleType, ModuleName) => {
  const certificate = certificateOf({
    ModuleType: type,
    ObjectName: name,
    CertificateDate: '2027-01-31',
    Score: 80,
  });
  expect(certificate).toEqual({
    ModuleType,
    ModuleName,
    ModuleDate: '2027-01-31',
    ModuleScore: 80,
    ModuleID: 0,
  });
});
