import { beforeEach, expect, test, vi } from 'vitest';
import { inThisPage } from '#core/api/createOnce.ts';
import { batchInvoiceCreate, batchInvoicePreview } from '#core/services/batchInvoices.ts';
import { sampleBatchClient, sampleBatchExpense } from '#testing/samples/batchInvoice.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { createBatchOnce } from './createBatchOnce.ts';

vi.mock('#core/services/batchInvoices.ts');
beforeEach(() => void vi.clearAllMocks());

const PERIOD = { from: '2026-07-01', to: '2026-07-31' };
const [ACME, BOLTS] = [
  sampleBatchClient('acme', 100, { expenses: [sampleBatchExpense(1, 40)] }),
  sampleBatchClient('bolts', 200),
];

test.each([
  ['nothing of it', '1013', [ACME, BOLTS], 'unknown', undefined],
  ['all of it', '1015', [], 'done', [2, 340]],
  [
    'all but what was left out',
    '1015',
    [sampleBatchClient('acme', 0, { timer_count: 0, expenses: [sampleBatchExpense(2, 9)] })],
    'done',
    [2, 340],
  ],
  ['a part of it', '1014', [ACME], 'done', [1, 200]],
  ['all of it on invoices that were there', '1013', [], 'unknown', undefined],
])('without an answer a new preview tells what was billed: %s', async (_, next, clients, outcome, totals) => {
  vi.mocked(batchInvoiceCreate).mockResolvedValue({ success: false, error: 'Offline' });
  const preview = { success: true, ...PERIOD, next_invoice_id_start: invoiceNumber(next), clients } as const;
  vi.mocked(batchInvoicePreview).mockResolvedValue(preview);
  const sent = { ...PERIOD, next_invoice_id_start: invoiceNumber('1013'), clients: [ACME, BOLTS] };
  const creation = await createBatchOnce(inThisPage())(sent);
  expect(creation.outcome).toBe(outcome);
  const [invoices_created, total_amount] = totals ?? [];
  if (totals) expect(creation.answer).toMatchObject({ totals: { invoices_created, total_amount } });
  expect(batchInvoiceCreate).toHaveBeenCalledOnce();
});
