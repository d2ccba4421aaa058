/*
 * Builds what a logging test needs: a device with files in memory, a mocked HTTP backend and a
 * session written to the encrypted storage. The storage is filled before the common and logging
 * services are requested, so that they find the session from the start. The returned parts are the
 * instances that the service itself uses, so a test can change files or storage and watch the
 * requests.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { enAppSession } from '@/core/session/app-session';
import { CommonService } from '@/core/common/common-service';
import { EncryptedStorage } from '@/core/session/encrypted-storage';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { Device } from '@/device/device';
import { WebDevice } from '@/device/web-device';
import { environment } from '@/environments/environment';
import { LoggingService } from './logging-service';

/** The files of a phone, in memory. */
export class MemoryFiles extends Map<string, string> {
  /**
   * Both folders are the same here, so a file is found whichever of the two the code asks for.
   */
  dataDirectory = 'data/';
  documentsDirectory = 'data/';
  kindOf = async (address: string) => (this.has(address) ? 'file' : null);
  makeFolder = async () => undefined;
  /**
   * Rejects for a missing file, whereas kindOf answers null for it.
   */
  readText = async (address: string) => {
    const text = this.get(address);
    if (text === undefined) throw new Error(`${address} is missing`);
    return text;
  };
  write = async (address: string, text: string) => void this.set(address, text);
  /**
   * Replaces whatever the target held.
   */
  move = async (from: string, to: string) => {
    this.set(to, this.get(from)!);
    this.delete(from);
  };
}

/** Starts the logging service for a test, with a machine, an organisation and a session of its own. */
export function startLogging({
  machine = {} as object,
  switches = {} as Partial<Record<SwitchKey, string>>,
  session = {} as Partial<Record<keyof typeof enAppSession, string>>,
} = {}) {
  // Entries of an earlier test would otherwise still be there, as the browser storage outlives the
  // test bed.
  localStorage.clear();
  // A phone of a test has met no server whose certificate it could know.
  environment.production = false;
  const files = new MemoryFiles();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      { provide: Device, useValue: Object.assign(new WebDevice(), { files }, machine) },
    ],
  });
  const storage = TestBed.inject(EncryptedStorage);
  // Turns { rbtOneSignal: 'YES' } into one row with that key, its name and the value.
  const group = Object.entries(switches).map(([SwitchKey, SwitchValue]) => ({
    SwitchKey,
    SwitchName: SwitchKey,
    SwitchValue,
  }));
  // The rows sit in a list inside a list, the shape in which the domain object is stored.
  storage.set(enAppSession.DomainObject, JSON.stringify([group]));
  // The session is spread last, so a test can put its own domainUrl in place of the page's origin.
  for (const [key, value] of Object.entries({ domainUrl: location.origin, ...session })) {
    storage.set(enAppSession[key as keyof typeof enAppSession], value);
  }
  const common = TestBed.inject(CommonService);
  return {
    common,
    files,
    http: TestBed.inject(HttpTestingController),
    logging: TestBed.inject(LoggingService),
    storage,
  };
}
