import type { Call } from '../../../call.ts';
import { isPayable } from '../../pay/payableTime.ts';
import { payFor } from '../../pay/payFor.ts';
import { visibleTimers } from '../../time/timers.ts';
import type { MoneyPeriod } from '../moneyPeriod.ts';

type Reader = Pick<Call, 'records' | 'me'>;
const ALWAYS: Pick<MoneyPeriod, 'hasInstant'> = { hasInstant: () => true };

/** What people earned with the time of a period, paid or not. */
export function laborCost(period: Pick<MoneyPeriod, 'hasInstant'>, reader: Reader): number {
  const time = visibleTimers(reader).filter((row) => isPayable(row) && period.hasInstant(row.report_at));
  return payFor(time, reader.records);
}

/** What the company still owes people for their time: of a period, else of all. */
export function owedToWorkers(reader: Reader, period = ALWAYS): number {
  const time = visibleTimers(reader).filter(
    (row) => isPayable(row) && !row.is_paid && period.hasInstant(row.report_at),
  );
  return payFor(time, reader.records);
}
