import { isFile } from '@/core/learning/launch/launch-rules';
import { linkAddress } from '@/core/navigation/web-address';
import { courseType, isInteractive, startAddress, youTubeAddress } from '@/wire/launch-data';
import type { StepDetails } from '../../rules/path-records';

/** Films that lie outside may come without a scheme, and are no paths of the organisation's site. */
const outside = /^(\/\/)?(?=player\.vimeo\.com\/)/i;

/** The address of a step's content; `absolute` completes a path of the organisation's site. */
export function contentAddress(step: StepDetails, absolute: (path: string) => string): string {
  const type = courseType(step.ModuleType);
  const address = (step.ModuleLaunchUrl ?? '').replace(outside, 'https://');
  if (isFile(type)) return address && absolute(address);
  if (type === 'YOUTUBECOURSE') return youTubeAddress(address);
  if (isInteractive(type)) {
    return address && startAddress(type, absolute(address), step.ModuleStartFile);
  }
  return type === 'DIRECTLINKEDCOURSE' ? linkAddress(address) : '';
}

/** Nothing tells of content that the learner only looks at: it counts as done once it has opened. */
export const isDoneAtLaunch = ({ ModuleType }: StepDetails): boolean =>
  isFile(ModuleType) || ['YOUTUBECOURSE', 'DIRECTLINKEDCOURSE'].includes(courseType(ModuleType));

/** Vimeo's player goes on where the learner stopped; any other begins anew. */
export const canGoOn = ({ ModuleLaunchUrl }: StepDetails): boolean =>
  /^((https?:)?\/\/)?player\.vimeo\.com\//i.test(ModuleLaunchUrl ?? '');

/** How the server knows where a step stands: with the path around its own, when there is one. */
export const pathOfStep = ({ parentLPID, Ref_LearningPath_ID }: StepDetails): string =>
  parentLPID ? `${parentLPID},${Ref_LearningPath_ID}` : String(Ref_LearningPath_ID);
