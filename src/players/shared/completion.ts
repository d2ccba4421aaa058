import type { LaunchData } from '@/wire/launch-data';
import { holdVisit } from '@/wire/open-visits';
import { type Completion, dropResults, keepCompletion } from '@/wire/pending-results';
import type { Requests } from './requests';
import { completionPath } from './visit';

/** That the learner has finished the content. It waits in the browser until the server has it. */
export function completion(launch: LaunchData, AccessedTime: string): Completion {
  const made: Completion = {
    userCode: launch.userCode,
    ended: {
      AssignmentID: launch.AssignmentID,
      DomainID: Number(launch.domain_id),
      CourseID: Number(launch.course_id),
      Status: 'COMPLETED',
      AccessedTime,
    },
  };
  // The window may close before the server can take it: the app then sends it.
  keepCompletion(made);
  holdVisit(made);
  return made;
}

/** False when it didn't arrive. The post outlives the window: a second one might count twice. */
export async function tellCompletion(made: Completion, requests: Requests): Promise<boolean> {
  try {
    await requests.post(completionPath, made.ended, { outlivesPage: true });
  } catch (error) {
    console.warn(error);
    return false;
  }
  dropResults(made);
  return true;
}
