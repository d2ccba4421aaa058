import { inject, Injectable } from '@angular/core';
import { AppSessionObject, enAppSession } from '../session/app-session';

/** The organisation's own sign-in server, as the sign-in screen chose it. */
@Injectable({ providedIn: 'root' })
export class ADFSTokenService {
  private readonly _appSessionObject = inject(AppSessionObject);

  /** Where that server sends the learner back to; a page sets it before `initADFS`. */
  callbackURL = '';
  apiId = '';
  apiSecretKey = '';
  adfsHostUri = '';
  adfsClientID = '';

  async initADFS(): Promise<void> {
    const read = async (key: enAppSession) => String((await this._appSessionObject.get(key)) ?? '');
    this.apiId = await read(enAppSession.apiId);
    this.apiSecretKey = await read(enAppSession.apiSecretKey);
    this.adfsClientID = await read(enAppSession.adfsClientID);
    this.adfsHostUri = await read(enAppSession.adfsHostURL);
  }
}
