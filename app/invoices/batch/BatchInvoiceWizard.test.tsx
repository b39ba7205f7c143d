import { screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { BatchPreview, BatchPreviewClient, BatchResult } from '#core/records/batchInvoice.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { batchInvoiceCreate, batchInvoicePreview } from '#core/services/batchInvoices.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleBatchClient, sampleBatchExpense } from '#testing/samples/batchInvoice.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { BatchInvoiceWizard } from './BatchInvoiceWizard.tsx';

vi.mock('#core/services/batchInvoices.ts');
vi.mock('#ui/toasts/toasts.ts');
const [onClose, onCreated] = [vi.fn(), vi.fn()];
beforeEach(() => void vi.clearAllMocks());

const answer = (...clients: readonly BatchPreviewClient[]): ServiceResult<BatchPreview> => ({
  success: true,
  from: '2026-07-01',
  to: '2026-07-31',
  next_invoice_id_start: invoiceNumber('1013'),
  clients,
});
const MADE = {
  success: true,
  totals: { invoices_created: 1, total_amount: 130.5 },
  fully_amortized_alerts: [],
} as const;
const ACME = sampleBatchClient('Acme', 100, {
  expenses: [sampleBatchExpense(1, 10.25), sampleBatchExpense(2, 20.25), sampleBatchExpense(3, 40)],
});

const button = (name: string | RegExp) => screen.getByRole('button', { name });
const box = (name: string | RegExp) => screen.getByRole<HTMLInputElement>('checkbox', { name });
const rowText = (name: RegExp) => screen.getByRole('row', { name }).textContent;
const props = { onClose, onCreated };

async function openList(...clients: readonly BatchPreviewClient[]) {
  vi.mocked(batchInvoicePreview).mockResolvedValueOnce(answer(...clients));
  const app = renderInApp(<BatchInvoiceWizard isOpen {...props} />);
  await app.user.click(button('Next'));
  return app;
}

test('what is left out is neither summed nor sent, and all are those with an amount', async () => {
  const { user } = await openList(ACME, sampleBatchClient('Bolts', 50), sampleBatchClient('Covered', 0));
  expect([box('Select Covered').checked, box('Select all').checked]).toEqual([false, false]);
  await user.click(box('Select Bolts'));
  await user.click(button('Expand'));
  await user.click(box(/Expense 3/));
  expect(rowText(/^Select Acme/)).toContain('2/3 · $30.50');
  expect(rowText(/^Selected total/)).toContain('$130.50');

  vi.mocked(batchInvoiceCreate).mockResolvedValueOnce(MADE);
  await user.click(button('Create 1 invoice'));
  const [, , ids, expenses, recurring] = vi.mocked(batchInvoiceCreate).mock.lastCall!;
  expect([ids, expenses, recurring]).toEqual([['Acme'], { Acme: [1, 2] }, { Acme: [] }]);
  expect(screen.getByText(/^Created/).textContent).toBe('Created 1 invoice totaling $130.50.');
  expect(onCreated).toHaveBeenCalledOnce();
});

test('who goes back to the period by mistake keeps what was left out', async () => {
  const { user } = await openList(ACME, sampleBatchClient('Bolts', 50));
  await user.click(box('Select Bolts'));
  await user.click(button('Back'));
  await user.click(button('Stay here'));
  expect(box('Select Bolts').checked).toBe(false);
  await user.click(button('Back'));
  await user.click(button('Go back'));
  await waitFor(() => button('Next'));
});

test('what was billed meanwhile is listed anew, and choices that still hold are kept', async () => {
  const { user } = await openList(ACME, sampleBatchClient('Bolts', 50), sampleBatchClient('Cogs', 70));
  await user.click(box('Select Bolts'));
  await user.click(button('Expand'));
  await user.click(box(/Expense 3/));
  vi.mocked(batchInvoiceCreate).mockResolvedValueOnce({ success: false, status: 409, message: 'Billed meanwhile.' });
  vi.mocked(batchInvoicePreview).mockResolvedValueOnce(
    answer(ACME, sampleBatchClient('Bolts', 50), sampleBatchClient('New', 5)),
  );
  await user.click(button('Create 2 invoices'));
  await screen.findByText(/^Billed meanwhile\./);
  expect(['Acme', 'Bolts', 'New'].map((name) => box(`Select ${name}`).checked)).toEqual([true, false, true]);
  expect(rowText(/^Selected total/)).toContain('$135.50');
  expect(batchInvoiceCreate).toHaveBeenCalledOnce();
});

test('a closed dialog still says how it ended, to the page as it is by then', async () => {
  const { user, rerender } = await openList(ACME);
  let finish: (result: ServiceResult<BatchResult>) => void;
  vi.mocked(batchInvoiceCreate).mockReturnValueOnce(new Promise((resolve) => void (finish = resolve)));
  await user.click(button('Create 1 invoice'));
  await user.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalledOnce();
  const later = vi.fn();
  rerender(<BatchInvoiceWizard isOpen={false} {...props} />);
  rerender(<BatchInvoiceWizard isOpen {...props} />);
  await user.click(button('Next')); // the same clients would be there to bill
  await screen.findByText(/^Your last invoices are still being created\./);
  expect(batchInvoicePreview).toHaveBeenCalledOnce();
  rerender(<BatchInvoiceWizard isOpen={false} onClose={onClose} onCreated={later} />);
  finish!(MADE);
  await waitFor(() => expect(toastSuccess).toHaveBeenCalledWith('Created 1 invoice totaling $130.50.'));
  expect([onCreated, later].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
});
