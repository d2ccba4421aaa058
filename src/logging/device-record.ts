import type { BrowserRecord } from '@/core/common/replies';
import type { MachineFacts } from '@/device/device';
import type { DeviceDetailsRecord, DeviceFlag } from './records';

/** What the machine says of itself, or the other text where it says nothing. */
export const orElse = (fact: string | null, otherwise: string): string =>
  fact && fact !== 'undefined' ? fact : otherwise;

export const operatingSystem = (browser?: BrowserRecord): string =>
  `${browser?.os ?? ''} version: ${browser?.osVersion ?? ''}`;

interface Owner {
  id: string | null;
  domainID: string | null;
}

/** Who registers the device. */
export interface DeviceUser extends Owner {
  CountryName: string | null;
  MobileNumber: string | null;
  playerId: string | null;
}

/** A browser has no id of its own, so it gets one from what it is and who uses it. */
const browserId = (user: Owner, browser?: BrowserRecord): string =>
  `${browser?.browser ?? ''}`.replace(/\s/g, '') +
  `${user.id ?? ''}${user.domainID ?? ''}${browser?.osVersion ?? ''}`;

/** By this the server knows the device when it is registered and when it is checked. */
export const deviceId = (machine: MachineFacts, user: Owner, browser?: BrowserRecord): string =>
  machine.id ?? browserId(user, browser);

export function deviceRecord(
  flag: DeviceFlag,
  user: DeviceUser,
  version: string,
  machine: MachineFacts,
  browser?: BrowserRecord,
): DeviceDetailsRecord {
  return {
    PlayerId: user.playerId,
    User_Id: user.id,
    Device_name: machine.model ?? 'Web',
    OS_Version: orElse(machine.osVersion, operatingSystem(browser)),
    Country: user.CountryName,
    Mobile_No: user.MobileNumber,
    ApplicationVersion: version,
    Device_UdId: deviceId(machine, user, browser),
    Cordova_Version: machine.shellVersion ?? browser?.osVersion ?? '',
    ImEI_No: machine.serial ?? browserId(user, browser),
    Ref_Domain_Id: user.domainID,
    Flag: flag,
  };
}
