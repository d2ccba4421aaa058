// A downloaded course that tells where it stands: each call must be answered within a millisecond.
import { RunValues } from '@/offline/run/run-values';
import { scormApi } from '@/offline/run/scorm-api';
import type { ScormTrackingRow } from '@/offline/store/records';
import { encrypt } from '@/wire/stored-value';
import { compare, heading } from './compare';

/**
 * The other way has to turn all 500 rows into text and encipher them at each call, about 100 kB of
 * suspend data besides the new value.
 */
const rows = Array.from(
  { length: 500 },
  (_, at) => ({ courseID: at, userID: 7, SuspendData: 'x'.repeat(200) }) as ScormTrackingRow,
);
const ignore = () => undefined;
const api = scormApi({
  values: new RunValues(rows[0]!, { id: '7', name: 'Sam Rivers' }),
  changed: ignore,
  finish: ignore,
  showPDF: ignore,
});
/**
 * Counts on through both ways, so no call gets the same value as the one before it.
 */
let page = 0;
const place = () => `${'x'.repeat(4096)}${page++}`;

heading('A call of a downloaded course', 'write each time');
compare(
  'keep 4 kB of suspend data',
  () => api.LMSSetValue('cmi.suspend_data', place()),
  () => encrypt(JSON.stringify([{ ...rows[0], SuspendData: place() }, ...rows.slice(1)])),
);
