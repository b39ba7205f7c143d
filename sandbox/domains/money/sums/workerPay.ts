import { addAmounts } from '#core/lib/money.ts';
import type { Call } from '../../../call.ts';
import { isPayable } from '../../pay/payableTime.ts';
import { payFor } from '../../pay/payFor.ts';
import { companyPayments, paymentDay } from '../../pay/paymentRows.ts';
import type { TimerRow } from '../../time/timerRecords.ts';
import { visibleTimers } from '../../time/timers.ts';
import { ALWAYS, type MoneyPeriod, moneyZone } from '../moneyPeriod.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** The time that people are paid for, or have been: of a period, else all. */
export function payableTime(reader: Reader, period: Pick<MoneyPeriod, 'hasInstant'> = ALWAYS): TimerRow[] {
  return visibleTimers(reader).filter((row) => isPayable(row) && period.hasInstant(row.report_at));
}

/** What people earned with the time of a period, paid or not. */
export function laborCost(period: Pick<MoneyPeriod, 'hasInstant'>, reader: Reader): number {
  return payFor(payableTime(reader, period), reader.records);
}

/** What the company still owes people, for unpaid time and as the rest of payments: of a period, else of all. */
export function owedToWorkers(reader: Reader, period: MoneyPeriod = ALWAYS): number {
  const zone = moneyZone(reader);
  const unpaid = payableTime(reader, period).filter((row) => !row.is_paid);
  const begun = companyPayments(reader).filter((row) => period.hasDay(paymentDay(row, zone)));
  return addAmounts([payFor(unpaid, reader.records), ...begun.map(({ left_amount }) => left_amount)]);
}
