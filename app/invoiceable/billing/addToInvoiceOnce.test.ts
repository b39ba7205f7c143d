/*
 * Checks which outcome addToInvoiceOnce reports when adding a retainer month gets no success. The
 * mocked server keeps one contract amount, which post sets and get reads, so a month that was
 * taken shows in the amount.
 */
import { expect, test, vi } from 'vitest';
import { inThisPage } from '#core/api/createOnce.ts';
import { Requests } from '#core/api/Requests.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { addToInvoiceOnce } from './addToInvoiceOnce.ts';

const LOCKED = { success: false, status: 409, message: 'Locked.' };
const LOST = { success: false, error: 'Offline' };

// Another month raises the amount from 1040 to 2080. After a lost answer, 1040 leaves the outcome
// “unknown”, while 2080 proves the month arrived, hence “done”.
test.each([
  ['refused', LOCKED, 1040, 'refused'],
  ['lost on its way', LOST, 1040, 'unknown'],
  ['taken, but not answered', LOST, 2080, 'done'],
])('another month of a retainer on the invoice that has one, %s', async (_, answer, after, outcome) => {
  let contract_amount = 1040;
  vi.spyOn(Requests.prototype, 'get').mockImplementation(async () => ({
    success: true,
    timers: [{ id: 1, contract_id: 3, contract_amount }],
  }));
  vi.spyOn(Requests.prototype, 'post').mockImplementation(async () => {
    contract_amount = after;
    return answer;
  });
  const august = { contract_groups: [{ contract_id: 3, timer_ids: [] }], start: '2026-08-01', end: '2026-08-31' };
  const wanted = { invoice_id: invoiceNumber('1013'), timers: [], ...august };
  expect(await addToInvoiceOnce(inThisPage())(wanted)).toMatchObject({ outcome });
});
