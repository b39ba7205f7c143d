import { invoiceNumber } from '#testing/samples/invoice.ts';
import * as invoiceTimers from '../invoiceTimers.ts';
import { form, json, sends } from './sends.ts';

export const requests = sends(invoiceTimers, {
  getInvoiceTaskTimers: [[[invoiceNumber('1001'), 'task-1'], 'GET invoice/1001/task-timers/task-1']],
  saveInvoiceTimer: [
    [[4, { client_rate: 0 }], 'POST invoice-timer/4/save', json({ client_rate: 0 })],
    [
      [4, { is_billable: false, is_task: true }],
      'POST invoice-timer/4/save',
      json({ is_billable: false, is_task: true }),
    ],
    [
      [4, { invoice_id: '', real_invoice_id: '' }],
      'POST invoice-timer/4/save',
      json({ invoice_id: '', real_invoice_id: '' }),
    ],
    [
      [4, { invoice_id: '', real_invoice_id: '', contract_id: 7 }],
      'POST invoice-timer/4/save',
      json({ invoice_id: '', real_invoice_id: '', contract_id: 7 }),
    ],
  ],
  adjustClientRate: [
    [
      [{ timers: '4,5,9', client_rate: 62.5 }],
      'POST timers/adjust-client-rate',
      form({ timers: '4,5,9', client_rate: '62.5' }),
    ],
  ],
  adjustUserRate: [
    [[{ timers: '4,5,9', user_rate: 0 }], 'POST timers/adjust-user-rate', form({ timers: '4,5,9', user_rate: '0' })],
  ],
});
