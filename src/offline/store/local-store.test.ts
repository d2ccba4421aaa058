/*
 * Checks on a phone's file store that overlapping changes run one after another, and that a file
 * which can't be written doesn't hold back the one changed with it.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { LocalStore } from './local-store';
import type { PointsRow } from './records';

it('changes files that belong together as they stand by then, and all that can be written', async () => {
  signIn({ providers: [providePhone()] });
  const store = TestBed.inject(LocalStore);
  const add = (Ref_Module_ID: number) => (rows: PointsRow[]) => [
    ...rows,
    { Ref_Module_ID } as PointsRow,
  ];
  expect(await store.find('PointsTableList.json')).toBeUndefined();
  const { files } = TestBed.inject(Device);
  const write = files.write.bind(files);
  // Refuses the course list alone. Other files go to the bound original, since calling
  // `files.write` here would run into the spy again.
  const spy = vi.spyOn(files, 'write').mockImplementation((address, data) => {
    if (address.includes('courseList')) return Promise.reject(new Error('The phone is full.'));
    return write(address, data);
  });
  const both = store.changeAll({
    'courseList.json': (list) => list,
    'PointsTableList.json': add(1),
  });
  // Started without waiting for `both`. The result [1, 2] shows that this edit got the list with
  // the first row already in it.
  const next = store.change('PointsTableList.json', add(2));
  await expect(both).rejects.toThrow('full');
  expect((await next).map((row) => row.Ref_Module_ID)).toEqual([1, 2]);
  spy.mockRestore();
  expect(await store.read('courseList.json')).toEqual({ topics: [], courses: [] });
});
