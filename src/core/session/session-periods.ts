const minute = 60_000;

export interface SessionPeriods {
  /** Milliseconds; 0 where there is no limit. */
  web: number;
  /** Minutes; only in the phone app and the desktop shell, which may be offline for long. */
  retention?: number;
}

/** From the organisation's switches, each a number of minutes. */
export function sessionPeriods(
  timeout: string | null | undefined,
  retention: string | null,
  isApp: boolean,
): SessionPeriods {
  const web = timeout === null ? 2 * minute : Number(timeout) * minute || 0;
  return isApp ? { web, retention: Number(retention) || 30 } : { web };
}

/** How long a session outlives its learner's last sign of life. The last minute is a warning: one alone is no period. */
export function watchedPeriod({ web, retention }: SessionPeriods): number {
  const period = retention === undefined ? web : retention * minute;
  return period > minute ? period : 0;
}

/** Whether a session whose learner was last active `elapsed` milliseconds ago is over. */
export const hasExpired = (elapsed: number, { web, retention }: SessionPeriods): boolean =>
  (web > 0 && elapsed > web) || (retention !== undefined && elapsed > retention * minute);
