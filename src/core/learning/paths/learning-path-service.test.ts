/*
 * Checks which requests the learning path service makes for given arguments, and how a learner's
 * record is laid over a path's description. The request tests subscribe and compare the recorded
 * calls with whole addresses, so the order of the query parameters counts too. The merge is called
 * directly, without the service.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { LearningPathService } from './learning-path-service';
import { mergeLearningPath, type PathRecord } from './merge-learning-path';

it('progress on a learning path is told only when there is one', () => {
  const { calls } = signIn({ providers: [LearningPathService] });
  const paths = TestBed.inject(LearningPathService);
  paths.updateStatus(1, '', 'Percentage', 'ELEARNING', 5).subscribe();
  // An empty path id sends nothing, even though the caller subscribes.
  expect(calls).toEqual([]);
  paths.updateStatus(1, 7, 'Percentage', 'ELEARNING', 5).subscribe();
  expect(calls).toEqual([
    {
      path: 'v1/LearningPath/Status?Ref_Domain_ID=1&Ref_LP_ID=7&Action=Percentage&ModuleName=ELEARNING&Module_ID=5',
      body: '',
    },
  ]);
});

// The assignment is looked at first: null leads to the older endpoint. Otherwise a trainer id
// leads to the trainer's view, and without one the assignment, 0 when left out, ends the path.
it.each<[string, Parameters<LearningPathService['getLPWithCourseDetails']>, string]>([
  ['the learner', [1, 7], 'v2/LearningPath/0?DomainID=1&LearningPathID=7'],
  ['an assignment', [1, 7, 77], 'v2/LearningPath/77?DomainID=1&LearningPathID=7'],
  ['nobody', [1, 7, null], 'v1/LearningPath/StepDetails?Domain_ID=1&LearningPathID=7'],
  [
    'a trainer',
    [1, 7, 77, 5],
    'v2/LearningPath/TrainerActivity?DomainID=1&TrainerID=5&AssignmentID=77&LearningPathID=7',
  ],
])('the steps of a path for %s', (_, request, path) => {
  const { calls } = signIn({ providers: [LearningPathService] });
  TestBed.inject(LearningPathService)
    .getLPWithCourseDetails(...request)
    .subscribe();
  expect(calls).toEqual([{ path }]);
});

describe('a learning path', () => {
  it('takes over the learner’s own record; steps without one are nobody’s yet', () => {
    const own = {
      Name: '',
      Progress: 40,
      Extra: 'x',
      StepDetails: [
        { StepNo: '1', ModuleStatus: 'Completed', ModuleScore: 0, Note: '' },
        { StepNo: 9, ModuleStatus: 'Completed' },
      ],
    };
    const described: PathRecord = {
      Name: 'Welcome',
      Progress: 0,
      StepDetails: [
        { StepNo: 1, ModuleStatus: '', ModuleScore: 5, Note: null },
        { StepNo: 2, ModuleStatus: 'NOTSTARTED', Availability: 'Launch' },
      ],
    };
    // Step "1" matches 1 because numbers are compared as text. Its own score of 0 counts as unset,
    // so 5 stays, while the null note gives way even to an empty one. Step 2 has no record and
    // loses its status; step 9 and Extra are dropped because the description lacks them.
    mergeLearningPath(own, described);
    expect(described).toEqual({
      Name: 'Welcome',
      Progress: 40,
      StepDetails: [
        { StepNo: '1', ModuleStatus: 'Completed', ModuleScore: 5, Note: '', Availability: '' },
        { StepNo: 2, ModuleStatus: '', Availability: 'Launch' },
      ],
    });
  });

  it.each([
    ['Extension', '&IsExtension=true'],
    ['step', ''],
  ])('tells a trainer about a %s', (kind, more) => {
    const { calls } = signIn({ providers: [LearningPathService] });
    TestBed.inject(LearningPathService).getTrainerActivityDetails(1, 2, 3, 4, kind, 5).subscribe();
    // The end anchor makes the plain step fail if anything follows the trainer id.
    expect(calls[0]!.path).toMatch(new RegExp(`TrainerID=5${more}$`));
  });
});
