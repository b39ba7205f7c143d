import type { Routes } from '../../call.ts';
import { companyZone, dayIn } from '../../zones.ts';
import { companyPayments } from './paymentRows.ts';

/** Payments to workers and their transactions. */
export const workerPayments: Routes = {
  // What was recorded from one day to another, on the company's calendar.
  'GET get_pay_log': {
    for: 'owners',
    needs: ['startDay', 'endDay'],
    answer(call) {
      const zone = companyZone(call.records, call.me);
      const [first, last] = [String(call.sent.startDay), String(call.sent.endDay)];
      const logs = companyPayments(call)
        .map(({ company_user_id, amount, left_amount, created_at }) => {
          return { company_user_id, amount, left_amount, created_at };
        })
        .filter(({ created_at }) => dayIn(zone, created_at) >= first && dayIn(zone, created_at) <= last);
      return { logs };
    },
  },
};
