import { expect, test } from 'vitest';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { sampleClientPayment } from '#testing/samples/clientPayment.ts';
import { sampleInvoice, samplePayment } from '#testing/samples/invoice.ts';
import { findExcess, findOverdraft, findRaisedExcess } from './findExcess.ts';

const text = (amount: unknown) => formatMoney(amount as number);

test.each([
  ['what remains', 'sent', 450, 450, undefined],
  ['a cent more', 'sent', 450, 450.01, 'Invoice 1001 needs only $450.00.'],
  ['more for a paid one', 'paid', -20, 5, 'Invoice 1001 needs nothing more.'],
  ['anything for a voided one', 'voided', 450, 5, 'Invoice 1001 is voided: nobody has to pay it.'],
  ['money that goes back', 'voided', 450, -5, undefined],
] as const)('%s', (_, status, remaining, amount, message) => {
  expect(findExcess(sampleInvoice({ status }), remaining, amount, text)?.message).toBe(message);
});

test('a payment is corrected unasked unless it is raised above what the others leave', () => {
  const payments = [samplePayment({ id: 1, amount: 60 }), samplePayment({ id: 2, amount: 70 })];
  const raise = (amount: number) =>
    findRaisedExcess(sampleInvoice({ total: 100, payments }), payments[1]!, amount, text)?.message;
  expect([raise(65), raise(700)]).toEqual([undefined, 'Invoice 1001 needs only $40.00.']);
});

test.each([
  ['what the others leave', [600, 300], 400, undefined],
  ['a cent more', [600, 300], 400.01, '$1,000.00, of which other invoices leave $400.00'],
  ['more than all of it, where some was free', [300], 1000.01, 'a part of $1,000.00. If'],
  ['more of what came in for this invoice alone', [1000], 1050, undefined],
  ['less of what was too much already', [900, 600], 500, undefined],
] as const)('of a payment over $1,000 an invoice gets %s', (_, parts, amount, message) => {
  const payment = sampleClientPayment({}, ...parts);
  const question = findOverdraft([payment], payment.invoice_payments.at(-1)!, amount, text);
  expect(question?.message).toEqual(message && expect.stringContaining(message));
});
