import type { BatchPreviewClient } from '#core/records/batchInvoice.ts';
import type { Records } from '../../records.ts';
import { hasOwnPrice } from '../contracts/hasOwnPrice.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { hoursOf, timerTerms } from '../time/timerTerms.ts';

/** What somebody has to look at before time is billed by the hour. A contract's price covers its time as it is. */
export function timeToCheck(
  timers: readonly TimerRow[],
  records: Records,
): Pick<BatchPreviewClient, 'unrated_hours' | 'unreviewed_count'> {
  const hourly = timers.map((row) => ({ row, ...timerTerms(row, records) })).filter(({ price }) => !hasOwnPrice(price));
  const unrated = hourly.filter(({ row, clientRate }) => (row.client_rate ?? clientRate) === null);
  return {
    unrated_hours: hoursOf(unrated.map(({ row }) => row)),
    unreviewed_count: hourly.filter(({ row }) => !row.reviewed_at).length,
  };
}
