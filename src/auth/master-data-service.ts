import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Switches } from '@/appservices';
import { BaseService } from '@/core/base';
import { AnnualDeclaration } from '@/core/server/tables/sign-in-api';
import { readWord } from '@/wire/answers';
import type { SignInResult, UserMasterRow } from './session/sign-in-result';

/** Masters go by name; blanks and letter case don't count. */
export const isSameMaster = (one: string, other: string): boolean =>
  readWord(one) === readWord(other);

export interface MissingMaster {
  /** The master's name as the organisation wrote it. */
  label: string;
  data: string;
}

/** Which of the data that an organisation asks of everybody a learner still lacks. */
@Injectable({ providedIn: 'root' })
export class MasterDataService extends BaseService {
  private readonly switches = inject(Switches);
  storeDataOfUserSession: Record<string, unknown> = {};
  labelMasterData: MissingMaster[] = [];

  /** The number of missing masters; `labelMasterData` names them. */
  checkMandatoryLength(answer: SignInResult): number {
    this.storeDataOfUserSession = this.replaceArrayObjectKey(answer);
    const rows = (this.storeDataOfUserSession['usermasters'] ?? []) as UserMasterRow[];
    this.labelMasterData = this.switches
      .checked('chkUserMastersOnRegistration')
      .filter((name) => name && this.lacks(name, rows))
      .map((label) => ({ label, data: '' }));
    return this.labelMasterData.length;
  }

  /** The record with its keys in lower case and without blanks; of two equal ones the first wins. */
  replaceArrayObjectKey(record: object): Record<string, unknown> {
    return Object.fromEntries(
      Object.entries(record)
        .reverse()
        .map(([key, value]) => [readWord(key), value]),
    );
  }

  getMandatoryMasterAndMasterData<Reply>(domainID: string, userID: string): Observable<Reply> {
    return this.api.get(AnnualDeclaration.getMandatoryMasterAndMasterData, {
      DomainID: domainID,
      UserID: userID,
    });
  }

  getMasterData<Row>(masterName: string, domainID: string): Observable<Row[]> {
    return this.api.get(AnnualDeclaration.getMasterData, {
      DomainID: domainID,
      MasterName: masterName,
      PerentID: -1,
    });
  }

  postMasterData<Reply>(record: object): Observable<Reply> {
    return this.api.post(AnnualDeclaration.postMasterData, record);
  }

  private lacks(master: string, rows: UserMasterRow[]): boolean {
    const own = rows.filter(({ UserMaster_Name }) => isSameMaster(UserMaster_Name, master));
    if (own.length) return own.every(({ UserMasterData_Name }) => UserMasterData_Name === '-');
    const field = readWord(master);
    return field in this.storeDataOfUserSession && !this.storeDataOfUserSession[field];
  }
}
