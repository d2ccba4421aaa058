import { HttpErrorResponse } from '@angular/common/http';
import type { CommonService } from '@/appservices';
import { inTime } from './in-time';

/** A gateway speaks for a server that doesn't, and a hotel's sign-in page for none. */
const isOfServer = (error: unknown): boolean =>
  error instanceof HttpErrorResponse &&
  error.status >= 400 &&
  ![502, 503, 504].includes(error.status);

/** Whether the server can be reached, whatever it says. A network may lead nowhere. */
export const serverAnswers = async (common: CommonService): Promise<boolean> =>
  common.isOnLine() && inTime(common.checkForNewVersion()).then(() => true, isOfServer);
