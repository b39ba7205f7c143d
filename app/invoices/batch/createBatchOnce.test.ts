/*
 * Runs createBatchOnce against mocked services and checks what it reports when creating gets no
 * answer, and what it refuses before creating. A run reads a preview before it creates; when
 * creating stays unanswered, it reads another and compares it with what was sent. The mocked
 * previews are therefore queued in the order in which the code asks for them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { inThisPage } from '#core/api/createOnce.ts';
import type { BatchPreviewClient } from '#core/records/batchInvoice.ts';
import { batchInvoiceCreate, batchInvoicePreview } from '#core/services/batchInvoices.ts';
import { sampleBatchClient, sampleBatchExpense } from '#testing/samples/batchInvoice.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { createBatchOnce } from './createBatchOnce.ts';

// Without a factory, Vitest replaces the module's functions with mocks, so a test has to give them
// their results.
vi.mock('#core/services/batchInvoices.ts');
// The tests count calls of batchInvoiceCreate, so those of an earlier case must be gone.
beforeEach(() => void vi.clearAllMocks());

const PERIOD = { from: '2026-07-01', to: '2026-07-31' };
/**
 * Together 340: 100 + 40 for acme and 200 for bolts.
 */
const [ACME, BOLTS] = [
  sampleBatchClient('acme', 100, { expenses: [sampleBatchExpense(1, 40)] }),
  sampleBatchClient('bolts', 200),
];
/**
 * The number a later preview starts with is measured against this 1013: 1015 leaves room for two
 * new invoices, 1014 for one.
 */
const SENT = { ...PERIOD, next_invoice_id_start: invoiceNumber('1013'), clients: [ACME, BOLTS], shown: [ACME, BOLTS] };

function previewOf(next: string, clients: readonly BatchPreviewClient[]) {
  return { success: true, ...PERIOD, next_invoice_id_start: invoiceNumber(next), clients } as const;
}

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
  // Unanswered, which makes the code look for the invoices itself.
  vi.mocked(batchInvoiceCreate).mockResolvedValue({ success: false, error: 'Offline' });
  // Equal to what was shown, so the batch gets past the check for changes.
  vi.mocked(batchInvoicePreview).mockResolvedValueOnce(previewOf('1013', [ACME, BOLTS]));
  // Read after the try. In the partial case acme still waits and bolts is gone, so one invoice of
  // 200 is found.
  vi.mocked(batchInvoicePreview).mockResolvedValueOnce(previewOf(next, clients));
  const creation = await createBatchOnce(inThisPage())(SENT);
  expect(creation.outcome).toBe(outcome);
  const [invoices_created, total_amount] = totals ?? [];
  if (totals) expect(creation.answer).toMatchObject({ totals: { invoices_created, total_amount } });
  // Finding out must not bill a second time.
  expect(batchInvoiceCreate).toHaveBeenCalledOnce();
});

test.each([
  ['another sum', previewOf('1013', [ACME, { ...BOLTS, timer_amount: 300 }]), /^What waits for bolts has changed/],
  ['nothing left', previewOf('1013', [ACME]), /^What waits for bolts has changed/],
  ['no answer', { success: false, error: 'Offline' } as const, /^The server does not answer/],
])('bills nothing else than what was shown: %s', async (_, preview, message) => {
  // This one is read before creating, so a difference or a failure ends the run there.
  vi.mocked(batchInvoicePreview).mockResolvedValueOnce(preview);
  const { outcome, answer } = await createBatchOnce(inThisPage())(SENT);
  expect([outcome, answer.message]).toEqual(['refused', expect.stringMatching(message)]);
  expect(batchInvoiceCreate).not.toHaveBeenCalled();
});
