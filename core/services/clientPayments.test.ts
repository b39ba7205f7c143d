/*
 * Runs the real payment calls against a stubbed `fetch`, to check which amounts of an answer stay
 * text.
 */
import { expect, test, vi } from 'vitest';
import { getClientPayments, saveClientPayment } from './clientPayments.ts';

test('the whole sum of a client payment stays text, all else becomes a number', async () => {
  const sent = {
    id: 5,
    amount: '1000.50',
    fee: '2.00',
    invoice_payments: [{ id: 7, invoice_id: '1001', amount: '400.00' }],
  };
  // '2.00' is read as 2 and '400.00' as 400, while the id '1001' stays text.
  const exact = { id: 5, amount: '1000.50', fee: 2, invoice_payments: [{ id: 7, invoice_id: '1001', amount: 400 }] };
  // Holds the keys of both calls, so one stub serves them.
  vi.stubGlobal('fetch', async () => Response.json({ client_payments: [sent], new_client_payment: sent }));
  expect(await getClientPayments()).toMatchObject({ client_payments: [exact] });
  const form = { ...sent, client: null, client_id: 'c1', type: null, check_no: null, payment_date: null };
  expect(await saveClientPayment({ ...form, applied_invoice_ids: [] })).toMatchObject({ new_client_payment: exact });
});
