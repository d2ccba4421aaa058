import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CommonService } from '@/appservices';
import { signIn } from '@/core/testing';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { LocalStore } from './store/local-store';
import type { FileName, LocalFiles } from './store/records';

/** For module tests: a phone with a network, learner 7 of organisation 1, and what the files hold. */
export async function openPhone(
  files: Partial<Record<FileName, unknown>> = {},
  answers: Record<string, unknown> = {},
  providers: Provider[] = [],
) {
  const { asked, calls } = signIn({ answers, providers: [providePhone(), ...providers] });
  const common = TestBed.inject(CommonService);
  // The phone has told about itself by then.
  while (!common.version) await new Promise((resolve) => setTimeout(resolve));
  common.isOnline = true;
  const store = TestBed.inject(LocalStore);
  for (const [name, value] of Object.entries(files)) {
    await store.change(name as FileName, () => value as LocalFiles[FileName]);
  }
  /** Lets no file be written whose name holds the text; gives the function that ends that. */
  const fill = (part = '') => {
    const { files: disk } = TestBed.inject(Device);
    const write = disk.write.bind(disk);
    disk.write = (address, data) =>
      address.includes(part)
        ? Promise.reject(new Error('The phone is full.'))
        : write(address, data);
    return () => void (disk.write = write);
  };
  return { answers, asked, calls, common, fill, store };
}
