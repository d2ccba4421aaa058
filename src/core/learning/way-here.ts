import { Injectable } from '@angular/core';
import { SharedKeys } from '@/wire/storage-keys';
import * as StoredKeys from '../session/stored-keys';
import type { Id } from './courses/course-record';

const names: readonly string[] = [
  StoredKeys.path,
  StoredKeys.pathPage,
  StoredKeys.isOwnCourse,
  StoredKeys.foreignCourse,
];

/** What this tab goes by, of all that other tabs have written over. */
interface TabRecord {
  /** The session in which it counts. */
  of: string | null;
  values: Partial<Record<string, string | null>>;
}

const session = () => localStorage.getItem(SharedKeys.hasLoggedIn);

/**
 * What has led to a course, a test or a feedback form: a learning path, or a search that has found a course
 * which isn't the learner's own. Whoever leads there says so before, and the page asks for it here.
 */
@Injectable({ providedIn: 'root' })
export class WayHere {
  constructor() {
    // All tabs share local storage, and each goes its own way: what another one writes doesn't count here.
    addEventListener('storage', ({ key, oldValue }) => {
      const values = this.ownValues();
      if (key && names.includes(key) && !(key in values)) this.keep({ ...values, [key]: oldValue });
    });
  }

  /** The learning path; empty where none has led to the page. */
  get path(): string {
    const path = this.read(StoredKeys.path);
    return ['null', 'undefined'].includes(path) ? '' : path;
  }

  /** The page of the path from which a feedback form was opened, by its part of the address. */
  get pathPage(): string {
    return this.read(StoredKeys.pathPage) || 'details';
  }

  /** The course that the learner's own list lacks: the course pages show it alone. Empty for none. */
  get foreignCourse(): string {
    return this.read(StoredKeys.isOwnCourse) === 'false' ? this.read(StoredKeys.foreignCourse) : '';
  }

  fromPath(path: Id, page?: string): void {
    this.write(StoredKeys.path, String(path));
    if (page) this.write(StoredKeys.pathPage, page);
  }

  /** An earlier path must not show its steps, nor take the progress. */
  fromNoPath(): void {
    this.write(StoredKeys.path, null);
  }

  toOwnCourses(): void {
    this.write(StoredKeys.isOwnCourse, 'true');
  }

  toForeignCourse(course: Id): void {
    this.write(StoredKeys.foreignCourse, String(course));
    this.write(StoredKeys.isOwnCourse, 'false');
  }

  private read(name: string): string {
    const values = this.ownValues();
    return (name in values ? values[name] : localStorage.getItem(name)) ?? '';
  }

  private write(name: string, value: string | null): void {
    this.keep({ ...this.ownValues(), [name]: undefined });
    if (value === null) localStorage.removeItem(name);
    else localStorage.setItem(name, value);
  }

  private ownValues(): TabRecord['values'] {
    const { of, values } = JSON.parse(
      sessionStorage.getItem('wayHere') ?? '{}',
    ) as Partial<TabRecord>;
    return (of === session() && values) || {};
  }

  private keep(values: TabRecord['values']): void {
    sessionStorage.setItem(
      'wayHere',
      JSON.stringify({ of: session(), values } satisfies TabRecord),
    );
  }
}
