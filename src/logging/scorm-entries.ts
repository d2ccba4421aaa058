/** A row of one of the local files that hold a learner's course progress. */
export type LocalRow = Record<string, unknown>;

const notANumber = 'NaN:NaN:NaN';

const isMissing = (value: unknown) => value === undefined || value === null || value === 'null';
const textOf = (value: unknown) => (isMissing(value) ? '' : value);
const timeOf = (value: unknown) => (value === notANumber ? '' : value);

const isOf = (course: unknown, user: unknown) => (row: LocalRow) =>
  String(row['CourseID']) === String(course) && String(row['UserID']) === String(user);

function statusEntry(row: LocalRow) {
  return {
    CourseID: Number.parseInt(String(row['CourseID'])),
    DomainID: Number.parseInt(String(row['DomainID'])),
    UserID: Number.parseInt(String(row['UserID'])),
    Course_Status: textOf(row['Course_Status']),
    Assessment_Status: textOf(row['Assessment_Status']),
    AssessmentAttempts: textOf(row['AssessmentAttempts']),
    RawScore: isMissing(row['RawScore']) ? '0' : row['RawScore'],
    TotalTime: timeOf(row['TotalTime'] ?? ''),
    Suspend_Data: textOf(row['Suspend_Data']),
    CourseCompletion_Date: row['CourseCompletion_Date'],
    LastAccessed_Date: row['LastAccessed_Date'],
  };
}

/** Joins each tracking row with the course's status and its history, as the server takes them. */
export function scormEntries(
  domainId: string | null,
  tracking: LocalRow[],
  statuses: LocalRow[],
  history: LocalRow[],
) {
  return tracking.map((row) => {
    const isOfRow = isOf(row['courseID'], row['userID']);
    const status = statuses.find(isOfRow);
    return {
      CourseID: row['courseID'],
      ScormItemID: row['scormItemID'],
      DomainID: Number.parseInt(domainId ?? ''),
      UserID: row['userID'],
      LessonStatus: textOf(row['LessonStatus']),
      CourseName: row['courseName'],
      Entry: textOf(row['Entry']),
      TotalTime: timeOf(row['TotalTime']),
      SessionTime: timeOf(textOf(row['SessionTime'])),
      ExitType: textOf(row['ExitType']),
      SuspendData: textOf(row['SuspendData']),
      LessonLocation: textOf(row['LessonLocation']),
      MinScore: textOf(row['MinScore']),
      MaxScore: textOf(row['MaxScore']),
      RawScore: textOf(row['RawScore']),
      LessonMode: textOf(row['LessonMode']),
      LastAccessed_Date: textOf(row['LastAccessed_Date']),
      CourseDetails: status
        ? [{ ...statusEntry(status), CourseHistory: history.filter(isOfRow).map(statusEntry) }]
        : [],
    };
  });
}
