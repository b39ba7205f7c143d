import { expect, test, vi } from 'vitest';
import { getClientPayments, saveClientPayment } from './clientPayments.ts';

test('the whole sum of a client payment stays text, all else becomes a number', async () => {
  const sent = { id: 5, amount: '1000.50', fee: '2.00', invoice_payments: [{ amount: '400.00' }] };
  const exact = { id: 5, amount: '1000.50', fee: 2, invoice_payments: [{ amount: 400 }] };
  vi.stubGlobal('fetch', async () => Response.json({ client_payments: [sent], new_client_payment: sent }));
  expect(await getClientPayments()).toMatchObject({ client_payments: [exact] });
  expect(await saveClientPayment({} as never)).toMatchObject({ new_client_payment: exact });
});
