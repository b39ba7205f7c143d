/*
 * Makes a payment record for tests, with nested transactions numbered by their position and the
 * given fields laid over the defaults.
 */
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { ME } from './person.ts';

/** A paid payment to the signed-in person, with a transaction for each of the `parts`. */
export function sampleWorkerPayment(
  fields: Partial<TimesheetPayment> = {},
  ...parts: readonly number[]
): TimesheetPayment {
  // Parts 100 and 282.5 get the ids 1 and 2. Nothing sums them: `amount` stays 382.5 unless
  // `fields` changes it.
  return {
    id: 1,
    type: 'ach',
    check_no: 'ACH-55207',
    amount: 382.5,
    left_amount: 0,
    fee: 0,
    payed_at: '2026-01-05',
    status: 'PAID',
    company_user_id: ME,
    paid_by_company_user_id: ME,
    created_at: '2026-01-05 16:10:00',
    timesheet_payments: parts.map((amount, at) => ({
      id: at + 1,
      type: 'wise',
      check_no: `WISE-${at + 1}`,
      amount,
      fee: null,
      paid_at: '2026-01-05',
      paid_by_company_user_id: ME,
      created_at: '2026-01-05 16:10:00',
    })),
    ...fields,
  };
}
