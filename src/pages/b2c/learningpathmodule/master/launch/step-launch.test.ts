/*
 * Follows the busy mark of a PDF step through opening and closing, against prepared server
 * answers. Each answer notes busyStep at the moment it is asked for, so the test also sees the
 * state during a request, which is gone again once the calls have settled.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { LaunchWindow } from '@/core/learning/launch/launch-window';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import type { StepDetails } from '../../rules/path-records';
import { PathReader } from '../../path-reader';
import { MasterState, stepKey } from '../master-state';
import { PathLoading } from '../path-loading';
import { StatusReport } from '../status-report';
import { StepLaunch } from './step-launch';
import { StepProgress } from './step-progress';

const rules = {
  Ref_LearningPath_ID: 7,
  StepNo: 2,
  Step: 'ELEARNING',
  ModuleID: 5,
  AssignmentID: 77,
  ModuleType: 'SINGLEFILECOURSE',
  ModuleLaunchUrl: '/Courses/rules.pdf',
} as unknown as StepDetails;

it('a document that is read holds its step only while the server is asked', async () => {
  const busy: string[] = [];
  const note = (answer: unknown) => () => {
    busy.push(TestBed.inject(MasterState).busyStep());
    return answer;
  };
  // The LessonLocation '4' is what begin reads back, and it opens the document at PageLocation 4.
  const left = [{ AccessedTime: '00:00:00', LessonLocation: '4' }];
  signIn({
    session: { domainUrl: 'https://lms.example' },
    answers: {
      'v2/Elearning/Launch': note(left),
      'v1/courses/Details': { courses: [] },
      '': note([]),
    },
    providers: [
      LearningPathService,
      MasterState,
      PathLoading,
      PathReader,
      StatusReport,
      StepLaunch,
      StepProgress,
      { provide: LaunchWindow, useValue: {} },
    ],
  });
  const state = TestBed.inject(MasterState);
  const steps = TestBed.inject(StepLaunch);
  steps.launch(rules);
  await vi.waitFor(() => expect(state.document()).toMatchObject({ step: rules, PageLocation: 4 }));
  // One request so far: marking the step as done waits for tellShown, which nothing has called
  // yet. The splice empties the list, so the later check sees only requests made after closing.
  expect(busy.splice(0)).toEqual([stepKey(rules)]);
  expect(state.busyStep()).toBe('');

  await steps.pdfstatus({ currentpdfpage: 6, status: 'InProgress' });
  expect(busy).toContain(stepKey(rules));
  expect(state.busyStep()).toBe('');
});
