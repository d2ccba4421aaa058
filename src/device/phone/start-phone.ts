/*
 * Reads the connection type and finds the folders together, so that the returned factory can build
 * the device synchronously.
 */
import { Network } from '@capacitor/network';
import { PhoneDevice } from './phone-device';
import { PhoneFiles } from './phone-files';

export async function startPhone(): Promise<() => PhoneDevice> {
  const files = new PhoneFiles();
  const [{ connectionType }] = await Promise.all([Network.getStatus(), files.findFolders()]);
  return () => new PhoneDevice(files, connectionType);
}
