import type { RunValues } from './run-values';

interface Parts {
  values: RunValues;
  /** The content has told something; `isResult` for a new status or score. */
  changed: (isResult: boolean) => void;
  finish: () => void;
  showPDF: (name: string) => void;
}

/** The SCORM 1.2 run time of a downloaded course. It answers from memory alone, and at once. */
export const scormApi = ({ values, changed, finish, showPDF }: Parts) => ({
  LMSInitialize: () => 'true',
  LMSGetValue: (element: unknown) => values.get(element),
  LMSSetValue: (element: unknown, value: unknown) => {
    changed(values.set(element, value));
    return 'true';
  },
  LMSCommit: () => 'true',
  LMSFinish: () => {
    finish();
    return 'true';
  },
  // Anything but "0" is an error to a course, which then stores nothing.
  LMSGetLastError: () => '0',
  LMSGetErrorString: () => '',
  LMSGetDiagnostic: () => '',
  showPDF,
});
