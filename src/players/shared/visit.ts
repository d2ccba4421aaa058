import type { LaunchData } from '@/wire/launch-data';
import type { Requests } from './requests';

/** Takes `CourseResults`. */
export const resultsPath = '/v2/Elearning/ScormKeyValues';

/** Takes how a film, a recording or content without a score has ended. */
export const completionPath = '/v2/Elearning/Status';

/** What the server knows of a course as a visit to it begins. */
export interface VisitStart {
  communicationid?: string | number;
  userCourseDetailsID?: string | number;
  lesson_status: string;
  raw?: string | number | null;
  suspend_data?: string | null;
  lesson_location?: string | null;
  credit?: string | null;
  assessmentAttempts?: string | number | null;
  templateFileUrl?: string | null;
}

/** Each call begins a visit, which the reports count. */
export const beginVisit = (launch: LaunchData, requests: Requests): Promise<VisitStart[]> =>
  requests.post(
    '/v2/Elearning/ScormInitialize',
    {
      AssignmentID: launch.AssignmentID,
      DomainID: Number(launch.domain_id),
      UserID: Number(launch.userId),
      CourseID: Number(launch.course_id),
    },
    { patience: 30_000 },
  );

/** Courses call "In Progress" by another name. */
export const courseStatus = (status = ''): string =>
  /progress/i.test(status) ? 'incomplete' : status;
