/*
 * Sorts four rows whose accents, small letters and mixed date forms would mislead a plain
 * comparison of texts.
 */
import { ordered } from './certificate-order';

const rows = [
  ['Élan', '2026-03-01T10:00:00'],
  ['Zoo', 'soon'],
  ['fire', '2027-01-02'],
  ['Ear', '31/12/2026'],
].map(([ObjectName, CertificateDate]) => ({
  ObjectName: ObjectName!,
  CertificateDate: CertificateDate!,
  ModuleType: 'LP',
}));

// "soon" is no date, so Zoo comes last among the newest.
it.each([
  ['1', 'Ear Élan fire Zoo'],
  ['2', 'Zoo fire Élan Ear'],
  ['0', 'fire Ear Élan Zoo'],
])('order %s gives %s', (order, expected) => {
  const names = ordered(rows, order).map(({ ObjectName }) => ObjectName);
  expect(names.join(' ')).toBe(expected);
  // The given array must keep its order.
  expect(rows[0]!.ObjectName).toBe('Élan');
});
