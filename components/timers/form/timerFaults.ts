import { readTypedTime } from '#core/lib/time.ts';
import type { ServiceFailure } from '#core/records/result.ts';

/** What is wrong with the fields of a timer's form, by their names. */
export type TimerFaults = NonNullable<ServiceFailure['errors']>;

const isAmount = (text: string) => /^(-?\d*\.?\d+)?$/.test(text);
const isTime = (text: string) => readTypedTime(text) !== undefined;
// "1,250" is no amount: in half of the world it is a little more than one.
const AMOUNT = { isFine: isAmount, fault: 'Enter an amount like 87.50.' };
const TIME = { isFine: isTime, fault: 'Enter a time like 2026-11-12 09:30.' };

const CHECKS = { client_rate: AMOUNT, user_rate: AMOUNT, report_at: TIME, invoiced_at: TIME } as const;
type Checked = Readonly<Record<keyof typeof CHECKS, string>>;

/** The changed fields that cannot be sent as they are. */
export function findFaults(fields: Checked, shown: Checked): TimerFaults {
  const names = Object.keys(CHECKS) as (keyof Checked)[];
  const faulty = names.filter((name) => fields[name] !== shown[name] && !CHECKS[name].isFine(fields[name]));
  return Object.fromEntries(faulty.map((name) => [name, [CHECKS[name].fault]]));
}
