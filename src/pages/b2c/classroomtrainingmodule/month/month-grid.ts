const months = [
  'JANUARY',
  'FEBRAUARY',
  'MARCH',
  'APRIL',
  'MAY',
  'JUNE',
  'JULY',
  'AUGUST',
  'SEPTEMBER',
  'OCTOBER',
  'NOVEMBER',
  'DECEMBER',
] as const;

/** One month in whole weeks from Sunday on. */
export interface MonthGrid {
  /** A translation key. */
  currentMonth: (typeof months)[number];
  currentYear: number;
  daysInLastMonth: number[];
  daysInThisMonth: number[];
  daysInNextMonth: number[];
  /** The number of today, when it lies in this month. */
  currentDate: number | null;
  /** The first and the last day as the server takes them, "3/1/2024". */
  fromDate: string;
  toDate: string;
}

const count = (from: number, length: number) => Array.from({ length }, (_, at) => from + at);

/** Six weeks, so that nothing below moves; a February of four whole weeks has five. */
export function monthGrid(date: Date, today = new Date()): MonthGrid {
  const [year, month] = [date.getFullYear(), date.getMonth()];
  const before = new Date(year, month, 1).getDay();
  const length = new Date(year, month + 1, 0).getDate();
  const lastOfBefore = new Date(year, month, 0).getDate();
  const toSaturday = (7 - ((before + length) % 7)) % 7;
  const isShort = before + length + toSaturday < 36;
  const isNow = today.getFullYear() === year && today.getMonth() === month;
  return {
    currentMonth: months[month]!,
    currentYear: year,
    daysInLastMonth: count(lastOfBefore - before + 1, before),
    daysInThisMonth: count(1, length),
    daysInNextMonth: count(1, toSaturday + (isShort ? 7 : 0)),
    currentDate: isNow ? today.getDate() : null,
    fromDate: `${month + 1}/1/${year}`,
    toDate: `${month + 1}/${length}/${year}`,
  };
}

export interface HomeCalendarDay {
  /** The day of the month stands before the first "/". */
  DateOfTraining: string;
  Training:
    { TrainingName: string; TrainingStatus: string; EquivalentStatus?: string | null }[] | null;
}

/** The colour of a dot ends its given style class; the text is a translation key. */
export const dots = [
  { colour: 'green', text: 'ACCEPTED' },
  { colour: 'red', text: 'REJECTED' },
  { colour: 'black', text: 'CANCELLED' },
  { colour: 'yellow', text: 'EQUIVALENTATTENDED' },
  { colour: 'orange', text: 'No Response' },
] as const;
export type Dot = (typeof dots)[number];

export interface DayTrainings {
  trainings: { name: string; status: string }[];
  /** One for each kind, in the order of the legend. */
  dots: Dot[];
}

const textOf = (status: string, equivalent: string | null | undefined): string => {
  if (equivalent === 'EquivalentAttended') return 'EQUIVALENTATTENDED';
  return status === 'No Response' ? status : status.toUpperCase();
};

/** The classes of one day of the month. */
export function filterDate(data: readonly HomeCalendarDay[], day: number): DayTrainings {
  const trainings = data
    .filter(({ DateOfTraining }) => Number(DateOfTraining.split('/', 1)[0]) === day)
    .flatMap(({ Training }) => Training ?? []);
  const texts = trainings.map((one) => textOf(one.TrainingStatus, one.EquivalentStatus));
  return {
    trainings: trainings.map((one) => ({ name: one.TrainingName, status: one.TrainingStatus })),
    dots: dots.filter(({ text }) => texts.includes(text)),
  };
}
