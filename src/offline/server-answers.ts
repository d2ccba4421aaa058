import type { CommonService } from '@/appservices';
import { inTime } from './in-time';

/** Whether the server can be reached. A network may lead nowhere. */
export const serverAnswers = async (common: CommonService): Promise<boolean> =>
  common.isOnLine() && inTime(common.checkForNewVersion()).then(Boolean, () => false);
