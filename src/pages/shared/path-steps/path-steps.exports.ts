export { PathReport } from './path-report';
export { PathSteps } from './path-steps';
export { PathStepsComponent } from './path-steps.component';
export {
  hasPage,
  isRowDone,
  pageOfStep,
  readStepDetails,
  type StepKind,
  type StepRecord,
  type StepRow,
} from './step-rules';
