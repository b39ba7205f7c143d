/*
 * Checks the sums, filters, orders and choices of payments against one small set of four. Their
 * differences are chosen so that a wrong comparison changes the expected ids.
 */
import { expect, test } from 'vitest';
import { sampleClientPayment } from '#testing/samples/clientPayment.ts';
import {
  ALL_PAYMENTS,
  leftAmount,
  listPayments,
  paidInvoices,
  paymentChoices,
  type PaymentFilters,
  type PaymentOrder,
} from './listPayments.ts';

/**
 * The small a in 'alder' matters: compared by character code, 'Birch' would come first.
 */
const client = (id: string, name: string) => ({ id, name, color: null, client_company_id: null });
const [alder, birch] = [client('c1', 'alder Bakery'), client('c2', 'Birch & Co')];

/**
 * The numbers after the fields are the amounts applied to invoices. The first payment has 600 left
 * after 400, so the sample's own amount is 1000.
 */
const payments = [
  sampleClientPayment({ id: 1, client: birch, check_no: 'b7' }, 400),
  sampleClientPayment(
    { id: 2, client: alder, amount: '90.30', check_no: 'A7', payment_date: '2025-12-31' },
    30.1,
    60.2,
  ),
  sampleClientPayment({ id: 3, client: birch, type: 'ach', check_no: null }, 1200),
  sampleClientPayment({
    ...{ id: 4, client: null, amount: '250.00', check_no: null },
    ...{ payment_date: null, created_at: '2024-05-01 12:00:00' },
  }),
];
const ids = (filters: Partial<PaymentFilters>, order: PaymentOrder = { key: 'payment_date', direction: 'desc' }) =>
  listPayments(payments, { ...ALL_PAYMENTS, ...filters }, order).map(({ id }) => id);

test('what is left of a payment is counted in whole cents, and an invoice named once', () => {
  expect(payments.map(leftAmount)).toEqual([600, 0, -200, 250]);
  expect(payments.map(paidInvoices)).toEqual([['1004'], ['1004'], ['1004'], []]);
});

// The fourth payment has no payment date and passes for 2024 by its creation time.
test.for<[Partial<PaymentFilters>, number[]]>([
  [{}, [1, 3, 2, 4]],
  [{ client: 'c1' }, [2]],
  [{ year: '2026' }, [1, 3]],
  [{ year: '2024' }, [4]],
  [{ status: 'applied' }, [2]],
  [{ status: 'remaining' }, [1, 4]],
  [{ status: 'overapplied' }, [3]],
  [{ status: 'remaining', client: 'c2' }, [1]],
])('%o lets payments pass', ([filters, expected]) => expect(ids(filters)).toEqual(expected));

// Amounts compare as numbers: as text, '250.00' would precede '90.30'. Payments 1 and 3 share a
// date and keep their order in both directions, so descending isn't simply the reverse.
test.for<[PaymentOrder['key'], number[]]>([
  ['type', [3, 1, 2, 4]],
  ['client', [4, 2, 1, 3]],
  ['check_no', [3, 4, 2, 1]],
  ['invoices', [4, 1, 3, 2]],
  ['amount', [2, 4, 1, 3]],
  ['left_amount', [3, 2, 4, 1]],
  ['payment_date', [4, 2, 1, 3]],
  ['created_at', [4, 1, 2, 3]],
])('payments are sorted by %s', ([key, expected]) => expect(ids({}, { key, direction: 'asc' })).toEqual(expected));

// Clients come by name, each once, though Birch is met first and twice; years run from the newest.
test('the filters offer the clients and years that payments have', () => {
  expect(paymentChoices(payments)).toEqual({ clients: [alder, birch], years: ['2026', '2025', '2024'] });
});
