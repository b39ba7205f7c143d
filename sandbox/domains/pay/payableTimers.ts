import type { Timer } from '#core/records/timer.ts';
import type { Call, Routes } from '../../call.ts';
import { isYes } from '../../sentFields.ts';
import { dayIn } from '../../zones.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { payableTime } from '../money/sums/workerPay.ts';
import { readReportFilter } from '../time/reportFilter.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerRecord, visibleTimers } from '../time/timers.ts';
import { hoursOf } from '../time/timerTerms.ts';
import { companyPayments, ownPayment, paymentDay, paymentRecord } from './paymentRows.ts';

/** Time that workers are paid for. */
export const payableTimers: Routes = {
  // A period's time and payments, or all that belongs to one payment. What is left of a payment is owed in every period.
  // Days are the company's, so that all owners read the same sums. Pages always send "is_invoiced", but people are paid for
  // what no client is billed for, too.
  'POST payable-timers': {
    for: 'owners',
    answer(call) {
      const { sent } = call;
      if (sent.payment_id) {
        const payment = ownPayment(sent.payment_id, call);
        const rows = visibleTimers(call).filter((row) => row.payment_id === payment.id);
        return { timers: listed(rows, call), past_uninvoiced: null, payments: [paymentRecord(payment, call)] };
      }

      const zone = moneyZone(call);
      const filter = readReportFilter(call);
      const isInPeriod = (day: string) => day >= filter.start && day <= filter.end;
      const withPaid = isYes(sent.show_paid);
      const chosen = payableTime(call)
        .filter((row) => filter.user(row.company_user_id) && (withPaid || !row.is_paid))
        .map((row) => ({ row, day: dayIn(zone, row.report_at) }));
      const timers = chosen.filter(({ day }) => isInPeriod(day)).map(({ row }) => row);
      const earlier = chosen.filter(({ row, day }) => day < filter.start && !row.is_paid);
      const payments = companyPayments(call).filter(
        (row) =>
          filter.user(row.company_user_id) &&
          (row.left_amount > 0 || ((withPaid || row.status === 'UNPAID') && isInPeriod(paymentDay(row, zone)))),
      );
      return {
        timers: listed(timers, call),
        past_uninvoiced: filter.start
          ? { count: earlier.length, total_hours: hoursOf(earlier.map(({ row }) => row)) }
          : null,
        payments: payments.map((row) => paymentRecord(row, call)),
      };
    },
  },
};

/** With the payment that paid a timer, and what clients pay, whether or not it has a rate of its own. */
function listed(rows: readonly TimerRow[], call: Call): Timer[] {
  return rows.map((row) => {
    const timer = timerRecord(row, call);
    return { ...timer, payment_id: row.payment_id, client_rate: timer.client_rate ?? timer.default_client_rate };
  });
}
