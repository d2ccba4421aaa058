import { readFlag, readText, readWord, rowsOf } from '@/wire/answers';
import type { LPWithCourseDetails, StepDetails } from './path-records';

/** This one may also be the number of a certificate. */
export const givesCertificate = (value: unknown): boolean =>
  value === true || !['', '0', 'no', 'n', 'na', '-', 'false'].includes(readWord(value));

const yesOrNo = (value: unknown): 'YES' | 'NO' => (readFlag(value) ? 'YES' : 'NO');

/** How far the learner has come, as the server has it. It counts for nobody who isn't in the path. */
export const percentOf = (
  path: Partial<Record<'IsEnrolled' | 'IsManagerApprove' | 'Percentage', unknown>>,
): number =>
  readFlag(path.IsEnrolled) || readFlag(path.IsManagerApprove) ? Number(path.Percentage) || 0 : 0;

/** A learning path as the server or a phone's files have it, for the rules that work on it. */
export const readPath = (path: LPWithCourseDetails): LPWithCourseDetails => ({
  ...path,
  LearningPathName: readText(path.LearningPathName),
  Description: readText(path.Description),
  IsEnrolled: yesOrNo(path.IsEnrolled),
  IsManagerApprove: yesOrNo(path.IsManagerApprove),
  IsCertificate: givesCertificate(path.IsCertificate),
  DocumentUrl: rowsOf(path.DocumentUrl ?? []),
  StepDetails: rowsOf<StepDetails>(path.StepDetails ?? []).map(readStep),
});

const readStep = (step: StepDetails): StepDetails => ({
  ...step,
  Step: readText(step.Step).toUpperCase(),
  Condition: readText(step.Condition),
  ModuleName: readText(step.ModuleName),
  ModuleStatus: readText(step.ModuleStatus),
  ModuleDescription: readText(step.ModuleDescription),
  StageCompleted: readText(step.StageCompleted),
  Availability: readText(step.Availability),
  IsLinear: readFlag(step.IsLinear),
  IsTimedStep: readFlag(step.IsTimedStep),
  IsTemporaryLock: readFlag(step.IsTemporaryLock),
  AboveAllCompleted: readFlag(step.AboveAllCompleted),
  skip_If_Expire: readFlag(step.skip_If_Expire),
  skip_If_Locked: readFlag(step.skip_If_Locked),
  IsMobileCompatible: readFlag(step.IsMobileCompatible),
  IsCertificate: givesCertificate(step.IsCertificate),
});
