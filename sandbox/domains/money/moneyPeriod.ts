import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import { day, readFields } from '../../sentFields.ts';
import { companyZone, dayIn } from '../../zones.ts';

/** The days that a report about money covers. An open end lets everything in. */
export interface MoneyPeriod {
  readonly hasDay: (day: string) => boolean;
  readonly hasInstant: (instant: string) => boolean;
}

export const ALWAYS: MoneyPeriod = { hasDay: () => true, hasInstant: () => true };

/** Reads "from" and "to", both included. */
export function readMoneyPeriod(call: Pick<Call, 'records' | 'me' | 'sent'>): MoneyPeriod {
  const { from, to } = readFields({ from: day, to: day }, call.sent);
  const zone = moneyZone(call);
  const hasDay = (date: string) => date >= (from ?? '') && date <= (to ?? '9999');
  return { hasDay, hasInstant: (instant) => hasDay(dayIn(zone, instant)) };
}

/** The zone in which money is counted for whoever asks. */
export const moneyZone = ({ records, me }: Pick<Call, 'records' | 'me'>) => moneyZoneOf(me.company_id, records);

/** A company's own zone, else its owner's, so that all read the same sums and days. */
export function moneyZoneOf(company_id: number, records: Pick<Records, 'companies' | 'companyUsers'>): string {
  const company = records.companies.find(({ id }) => id === company_id);
  const owner = records.companyUsers.find(({ id }) => id === company?.primary_owner_id);
  return companyZone(records, owner ?? { company_id, timezone: null });
}
