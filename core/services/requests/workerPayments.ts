import * as workerPayments from '../workerPayments.ts';
import { json, query, sends } from './sends.ts';

const sent = {
  type: 'wise',
  check_no: 'W-77',
  amount: 500.25,
  amount_to_send: 495,
  fee: 5.25,
  payed_at: '2026-03-09',
  detail: 'March',
} as const;
const payment = {
  id: 6,
  amount: 500.25,
  left_amount: 0,
  fee: null,
  check_no: 'W-77',
  payed_at: '2026-03-09',
  type: 'wise',
  status: 'PAID',
  company_user_id: 12,
} as const;
const transaction = {
  amount: 100,
  type: 'check',
  check_no: '77',
  fee: null,
  paid_at: '2026-03-09',
  detail: 'Part',
} as const;

export const requests = sends(workerPayments, {
  markTimersPaid: [
    [[[4, 5], sent], 'POST timers/markpaid', json({ timers: [4, 5], paymentData: sent })],
    [
      [[4], { amount: 0, skip_payment_info: true }],
      'POST timers/markpaid',
      json({ timers: [4], paymentData: { amount: 0, skip_payment_info: true } }),
    ],
  ],
  markTimersUnpaid: [[[[4, 5]], 'POST timers/markunpaid', json({ timers: [4, 5] })]],
  updatePayment: [[[payment], 'PUT payments/6', json(payment)]],
  deletePayment: [[[6], 'DELETE payments/6']],
  addTimesheetPayment: [[[6, transaction], 'POST payments/6/timesheet-payments', json(transaction)]],
  deleteTimesheetPayment: [[[7], 'DELETE timesheet-payments/7']],
  getPayLog: [
    [['2026-03-01', '2026-03-31'], 'GET get_pay_log', query({ startDay: '2026-03-01', endDay: '2026-03-31' })],
  ],
});
