/** A row of one of the local files that hold a learner's course progress. */
export type LocalRow = Record<string, unknown>;

const notANumber = 'NaN:NaN:NaN';

/**
 * The files may hold the text 'null' as well as a real null. An empty text and 0 count as present.
 */
const isMissing = (value: unknown) => value === undefined || value === null || value === 'null';
const textOf = (value: unknown) => (isMissing(value) ? '' : value);
/**
 * Blanks the broken time alone; null and undefined pass through, so callers that need a text for
 * those convert them first.
 */
const timeOf = (value: unknown) => (value === notANumber ? '' : value);

/**
 * Compares ids as texts, so 5 matches '5'. Tracking rows spell the key courseID, the other files
 * CourseID. With byAssignment, a row that names no assignment still matches on course and user.
 */
const isOf = (tracking: LocalRow, byAssignment: boolean) => (row: LocalRow) =>
  String(row['CourseID']) === String(tracking['courseID']) &&
  String(row['UserID']) === String(tracking['userID']) &&
  (!byAssignment ||
    isMissing(row['AssignmentID']) ||
    String(row['AssignmentID']) === String(tracking['AssignmentID']));

/**
 * Shapes status rows and history rows alike. A missing score becomes '0' here, whereas the
 * tracking row's own score becomes an empty text.
 */
const statusEntry = (assignment: object) => (row: LocalRow) => {
  return {
    ...assignment,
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
};

/**
 * Joins each tracking row with the course's status and its history, as the server takes them.
 * `byAssignment`: a course that a learning path has given stands for itself and names its assignment.
 */
export function scormEntries(
  domainId: string | null,
  tracking: LocalRow[],
  statuses: LocalRow[],
  history: LocalRow[],
  byAssignment = false,
) {
  return tracking.map((row) => {
    const isOfRow = isOf(row, byAssignment);
    // Takes the first match only, while the history below keeps all its matches. Without a status
    // the history is left out too, since it hangs under the status entry.
    const status = statuses.find(isOfRow);
    // '12' gives AssignmentID 12 on the entry, its status and its history. A missing id turns into
    // NaN, and 0 is falsy as well, so the field is then absent altogether.
    const id = byAssignment && Number(row['AssignmentID']);
    const assignment = id ? { AssignmentID: id } : {};
    const entry = statusEntry(assignment);
    return {
      ...assignment,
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
        ? [{ ...entry(status), CourseHistory: history.filter(isOfRow).map(entry) }]
        : [],
    };
  });
}
