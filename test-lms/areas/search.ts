/*
 * Answers the keyword search with learning paths; the other object lists stay empty. Each of the
 * caller's own paths goes through hits, which looks at the steps first and falls back on the
 * path's own name and description.
 */
import type { Call, Calls } from '../call.ts';
import { siteOf } from '../domain.ts';
import { ownPaths, pathRecord, type LearningPath } from './path-records.ts';

/** A row for each step that holds the word, or one without a step. */
function hits(call: Call, path: LearningPath, word: string) {
  // The texts are lower-cased here but word is not, so it must arrive in lower case. An empty word
  // is contained in every text and so matches every step.
  const holds = (...texts: unknown[]) =>
    texts.some((text) =>
      String(text ?? '')
        .toLowerCase()
        .includes(word),
    );
  const steps = pathRecord(call, path, false).StepDetails as Record<string, unknown>[];
  const found = steps.filter((step) => holds(step['ModuleName'], step['ModuleDescription']));
  const description = path['Description'] ?? '';
  if (found.length === 0 && !holds(path.LearningPath_Name, description)) return [];
  const picture = String(path['topicThumbnail'] ?? '-');
  const row = {
    REF_LP_ID: path.REF_LP_ID,
    LearningPath_Name: path.LearningPath_Name,
    LearningPathType: path['objectType'] ?? 'Learning Path',
    Description: description,
    ThumbnailURL: picture.startsWith('/') ? siteOf(call.domain, call.headers.host) + picture : '',
    StepInfo: steps.map(({ ModuleName }) => `,${String(ModuleName)}`).join(''),
  };
  if (found.length === 0) return [{ ...row, Ref_Step_ID: 0, StepDetails: '-' }];
  // A row for each matching step, though StepInfo still names all steps. Step 3 of path 12 gets 12
  // * 100 + 3 = 1203; ids stay distinct while step numbers are below 100.
  return found.map(({ StepNo, ModuleName, ModuleDescription }) => ({
    ...row,
    Ref_Step_ID: path.REF_LP_ID * 100 + Number(StepNo),
    StepDetails: JSON.stringify({ ModuleName, ModuleDescription }).replaceAll('&', '\\u0026'),
  }));
}

/** What a word finds. */
export const search: Calls = {
  'POST v1/GlobalSearch/ObjectsList {Ref_Domain_ID, ObjectsType, Keyword}': (call) => ({
    ElearnObjects: [],
    AssessmentObjects: [],
    LibraryObjects: [],
    TrainingObjects: [],
    FAQObjects: [],
    LearningPathObjects: ownPaths(call).flatMap((path) =>
      hits(call, path, call.text('Keyword').toLowerCase()),
    ),
  }),
};
