// A SCORM 1.2 run time for any page that plays a downloaded course on the device. Before it loads, the
// page defines getGameData and saveGameData; before setData(course, user, domain) it puts the tables into
// local storage. "shouldClose" says "yes" once the run is recorded there.
import { CalculateTotalTime } from '@/wire/session-time';
import { localDateTime, utcDateTime } from '@/wire/times';
import { OfflineScormRun } from './run';

const run = new OfflineScormRun();

const tracer = (...values: unknown[]) => console.log(values.join(' '));

/** A missing table or a full store must not stop the course. */
function attempt(work: () => void): void {
  try {
    work();
  } catch (error) {
    console.warn(error);
  }
}

function clAPIAdapter({ getGameData, saveGameData }: Record<string, unknown>) {
  return {
    LMSInitialize: () => 'true',
    LMSGetValue(element: string): string {
      const value = run.cmi_data.get(element);
      if (!value) return '';
      tracer('LMSGetValue', element, value);
      return String(value);
    },
    LMSSetValue(element: string, value: unknown): string {
      tracer('LMSSetValue', element, value);
      run.cmi_data.set(element, value);
      attempt(() => run.setvaluefromScorm(element, value));
      return 'true';
    },
    LMSCommit: () => 'true',
    LMSFinish(): string {
      attempt(() => run.CallLMSFinish());
      return 'true';
    },
    LMSGetLastError: () => '0',
    LMSGetErrorString: () => '',
    LMSGetDiagnostic: () => '',
    showPDF: (address: string) => localStorage.setItem('pdfurl', address),
    getGameData,
    saveGameData,
  };
}

/** The query of the window around this page. Names without a value are left out. */
function getQueryStrings(): Record<string, string> {
  const pairs = parent.location.search.slice(1).split('&');
  const query = new URLSearchParams(pairs.filter((pair) => pair.includes('=')).join('&'));
  return Object.fromEntries(query);
}

const padValue = (value: number): string => String(value).padStart(2, '0');

const page = window as unknown as Record<string, unknown>;
Object.assign(page, {
  setData: (courseId: unknown, userId: unknown, domainId: unknown) =>
    attempt(() => run.getRequiredValues(courseId, userId, domainId)),
  onGetDataComplete: () => localStorage.setItem('isRequiredDataFound', 'true'),
  getQueryStrings,
  tracer,
  CalculateTotalTime,
  getCurrentDateTime: () => utcDateTime(),
  formatDate: () => localDateTime(),
  padValue,
  AddZero: padValue,
});
if (page['getGameData'] && page['saveGameData']) page['API'] = clAPIAdapter(page);
