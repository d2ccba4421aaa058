/*
 * Sends the record and the points of game-like content to the server without making the content
 * wait; a failure only reaches the console. After each save the record is fetched again, so
 * getGameData gives undefined until that has worked once.
 */
import type { LaunchData } from '@/wire/launch-data';
import type { Requests } from '../shared/requests';

/** What game-like content keeps on the server beside its SCORM values. */
export class Game {
  private gameData: unknown;

  constructor(
    private readonly launch: LaunchData,
    private readonly requests: Requests,
  ) {}

  /**
   * An arrow function, like the two below, because the adapter hands them out without their
   * object.
   */
  getGameData = (): unknown => this.gameData;

  /** Completes the content's own record in place. */
  saveGameData = (record: Record<string, unknown>): void => {
    record['DomainID'] = this.launch.domain_id;
    record['GameID'] = this.launch.course_id;
    // Fields that the content left out go as ''; so do null and 0.
    for (const field of ['GameStatus', 'GameScore', 'QuizData', 'TotalAccessTime']) {
      record[field] ||= '';
    }
    record['LastAccessedDate'] = new Date().toLocaleString().replaceAll(',', '');
    this.requests
      .postBare('/v2/Game/Status', record)
      .then(() => this.initGameData())
      .catch(console.warn);
  };

  sendGamePoints = (points: unknown): void => {
    const { domain_id: DomainID, userId: UserID, course_id: GameID } = this.launch;
    this.requests
      .post('/v2/Game/UserPoints', { DomainID, UserID, GameID, Points: points })
      .catch(console.warn);
  };

  private async initGameData(): Promise<void> {
    const [domain, game] = [this.launch.domain_id, this.launch.course_id].map(encodeURIComponent);
    const records = await this.requests.getBare(
      `/v2/Game/Status?DomainID=${domain}&GameID=${game}`,
    );
    // An answer that is no list leaves the earlier record in place.
    if (Array.isArray(records)) this.gameData = records[0];
  }
}
