/*
 * Feeds small rows to scormEntries and checks the joining, the number conversion and the blanking
 * of unusable times.
 */
import { scormEntries } from './scorm-entries';

const noTime = 'NaN:NaN:NaN';

describe('the SCORM data for the server', () => {
  // Ids are numbers in some rows and texts in others, so a match proves that the types don't
  // matter.
  const status = { CourseID: '5', UserID: 9, DomainID: '7', RawScore: null, TotalTime: noTime };

  it('joins each course with its first status row and its history', () => {
    const [entry, other] = scormEntries(
      '7',
      [
        { courseID: 5, userID: '9', TotalTime: noTime, SessionTime: 'null', IsSyn: '1' },
        { courseID: 6, userID: '9', TotalTime: '00:10:00' },
      ],
      [
        { ...status, Course_Status: 'In Progress' },
        { ...status, Course_Status: 'Completed' },
      ],
      [status, { ...status, UserID: 8 }, { ...status, RawScore: '40' }],
    );
    expect(entry).toMatchObject({ CourseID: 5, DomainID: 7, TotalTime: '', SessionTime: '' });
    // The first of two status rows wins, and the history row of user 8 drops out, which leaves two
    // of three.
    expect(entry!.CourseDetails).toEqual([
      expect.objectContaining({
        CourseID: 5,
        UserID: 9,
        Course_Status: 'In Progress',
        RawScore: '0',
        TotalTime: '',
        CourseHistory: [
          expect.objectContaining({ RawScore: '0' }),
          expect.objectContaining({ RawScore: '40' }),
        ],
      }),
    ]);
    // A course without a status row keeps its time and gets an empty list.
    expect(other).toMatchObject({ TotalTime: '00:10:00', CourseDetails: [] });
  });
});
