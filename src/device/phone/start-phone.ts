import { PhoneDevice } from './phone-device';
import { PhoneFiles } from './phone-files';

export async function startPhone(): Promise<() => PhoneDevice> {
  const files = new PhoneFiles();
  await files.findFolders();
  return () => new PhoneDevice(files);
}
