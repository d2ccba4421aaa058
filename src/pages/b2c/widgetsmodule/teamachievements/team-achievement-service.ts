import { Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { rowsOf } from '@/wire/answers';

/** Whose figures they are, by the name of their field. */
export type Scope = 'UserAchievement' | 'TeamAchievement' | 'OrganisationAchievement';

/** How somebody does in classes. */
export interface Figures {
  Assigned: number;
  Attended: number;
  AttendedPercent: number;
  NotAttended: number;
  NotAttendedPercent: number;
  Attendance: number;
  AverageScore: number;
  ManDays: number;
}

/** Each field is the JSON text of a list. */
type AchievementRecord = Partial<Record<Scope, string | null>>;

@Injectable()
export class TeamAchievementService extends BaseService {
  getTeamAchievements(DomainID: string, AchievementType: string): Observable<AchievementRecord[]> {
    const query = { DomainID, AchievementType };
    return this.api
      .get('v1/leaderboard/Achievement', query)
      .pipe(map((answer) => rowsOf(answer ?? [])));
  }

  figuresOf(scope: Scope): Observable<Figures[]> {
    const { domainId } = this._baseServiceHelper._appSessionObject;
    return this.getTeamAchievements(domainId, 'ALL').pipe(
      map(([row]) => rowsOf(JSON.parse(row?.[scope] || '[]') ?? [])),
    );
  }
}
