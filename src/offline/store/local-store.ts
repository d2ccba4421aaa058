import { inject, Injectable } from '@angular/core';
import { LocalBackendService } from '@/core/files/local-backend-service';
import type { Id } from '@/core/learning/courses/course-record';
import { isSame } from '@/wire/answers';
import { isUnsent } from './owner';
import type { FileName, LocalCourse, LocalFiles, LocalStep } from './records';

export type Edit<Name extends FileName> = (value: LocalFiles[Name]) => LocalFiles[Name];
export type Edits = { [Name in FileName]?: Edit<Name> };

const emptyFiles: Partial<LocalFiles> = {
  'courseList.json': { topics: [], courses: [] },
  'libraryList.json': { topicList: [], documentList: [] },
};
const emptyFile = <Name extends FileName>(name: Name): LocalFiles[Name] =>
  structuredClone(emptyFiles[name] ?? []) as LocalFiles[Name];

/** Edits each course of the list, whoever has it. */
export const eachCourse =
  (edit: (course: LocalCourse) => LocalCourse): Edit<'courseList.json'> =>
  (list) => ({ ...list, courses: list.courses.map(edit) });

/** Whether the step is that course: tests and documents have numbers of their own. */
export const isCourse = ({ Step, ModuleID }: LocalStep, id: Id): boolean =>
  Step === 'ELEARNING' && isSame(ModuleID, id);

/** Edits each step of the paths, whoever has it. A path waits for the server while one of its steps does. */
export const eachStep =
  (edit: (step: LocalStep) => LocalStep): Edit<'LPWithCourseDetails.json'> =>
  (paths) =>
    paths.map((path) => {
      const StepDetails = path.StepDetails.map(edit);
      return { ...path, StepDetails, IsSyn: StepDetails.some(isUnsent) ? '0' : '1' };
    });

/**
 * The files that a phone works with while it has no network. Each change gets what stands in the file by
 * then; never write back what was read earlier. On the web there are no files, and nothing is kept.
 */
@Injectable({ providedIn: 'root' })
export class LocalStore {
  private readonly backend = inject(LocalBackendService);

  /** Undefined when there is no such file, or none that can be read. */
  find<Name extends FileName>(name: Name): Promise<LocalFiles[Name] | undefined> {
    return this.backend.read<LocalFiles[Name]>(name).catch(() => undefined);
  }

  /** What a missing file would hold is empty. */
  async read<Name extends FileName>(name: Name): Promise<LocalFiles[Name]> {
    return (await this.find(name)) ?? emptyFile(name);
  }

  /** Gives what stands in the file now. Rejects when the phone could not write it; then all is as it was. */
  change<Name extends FileName>(name: Name, edit: Edit<Name>): Promise<LocalFiles[Name]> {
    return this.backend.change(name, emptyFile(name), edit);
  }

  /** The same for an edit that has to know what stands in another file. */
  async changeBeside<Name extends FileName, Other extends FileName>(
    name: Name,
    other: Other,
    edit: (value: LocalFiles[Name], beside: LocalFiles[Other]) => LocalFiles[Name],
  ): Promise<LocalFiles[Name]> {
    let beside: LocalFiles[Other];
    const look = (value: LocalFiles[Other]) => (beside = value);
    const [, value] = await this.backend.changeAll([
      { fileName: other, whenMissing: emptyFile(other), edit: look },
      {
        fileName: name,
        whenMissing: emptyFile(name),
        edit: (value: LocalFiles[Name]) => edit(value, beside),
      },
    ]);
    return value as LocalFiles[Name];
  }

  /**
   * Changes several files that belong together, in the order given, with nobody in between. One that
   * can't be written doesn't hold back the others; in the end that rejects.
   */
  async changeAll(edits: Edits): Promise<void> {
    const names = Object.keys(edits) as FileName[];
    await this.backend.changeAll(
      names.map((fileName) => ({
        fileName,
        whenMissing: emptyFile(fileName),
        edit: edits[fileName]!,
      })),
    );
  }
}
