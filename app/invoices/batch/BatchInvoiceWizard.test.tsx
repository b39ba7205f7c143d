import { screen, waitFor, within } from '@testing-library/react';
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
  vi.mocked(batchInvoicePreview).mockResolvedValue(answer(...clients));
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

test('what has changed meanwhile is listed anew, choices that still hold are kept, and nothing is created yet', async () => {
  const { user } = await openList(ACME, sampleBatchClient('Bolts', 50), sampleBatchClient('Cogs', 70));
  await user.click(box('Select Bolts'));
  await user.click(button('Expand'));
  await user.click(box(/Expense 3/));
  vi.mocked(batchInvoicePreview).mockResolvedValue(
    answer(ACME, sampleBatchClient('Bolts', 50), sampleBatchClient('New', 5)),
  );
  await user.click(button('Create 2 invoices'));
  await screen.findByText(/^What waits for Cogs has changed/);
  expect(['Acme', 'Bolts', 'New'].map((name) => box(`Select ${name}`).checked)).toEqual([true, false, true]);
  expect(rowText(/^Selected total/)).toContain('$135.50');
  expect(batchInvoiceCreate).not.toHaveBeenCalled();
});

test('who is archived or has time without a rate is billed only when ticked, and unreviewed time after a question', async () => {
  const { user } = await openList(
    ACME,
    sampleBatchClient('Old', 50, { client_status: 'archived', unreviewed_count: 2 }),
    sampleBatchClient('Free', 70, { unrated_hours: 40 }),
  );
  const ticked = () => ['Acme', 'Old', 'Free'].map((name) => box(`Select ${name}`).checked);
  expect(ticked()).toEqual([true, false, false]);
  await user.click(box('Select Acme'));
  await user.click(box('Select all'));
  expect(ticked()).toEqual([true, false, false]);
  expect(screen.getByRole('link', { name: '40 h without a rate' }).getAttribute('href')).toBe(
    '/invoiceable?client=Free&start=2026-07-01&end=2026-07-31&show_reviewed=1',
  );

  await user.click(box('Select Old'));
  await user.click(button('Create 2 invoices'));
  const question = await screen.findByRole('alertdialog', { name: 'You have 2 unreviewed timers.' });
  await user.click(within(question).getByRole('button', { name: 'Cancel' }));
  expect(batchInvoiceCreate).not.toHaveBeenCalled();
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
  expect(batchInvoicePreview).toHaveBeenCalledTimes(2); // for the list, and before its invoices
  rerender(<BatchInvoiceWizard isOpen={false} onClose={onClose} onCreated={later} />);
  finish!(MADE);
  await waitFor(() => expect(toastSuccess).toHaveBeenCalledWith('Created 1 invoice totaling $130.50.'));
  expect([onCreated, later].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
});
