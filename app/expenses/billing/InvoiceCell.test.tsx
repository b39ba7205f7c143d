import { act, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { Requests } from '#core/api/Requests.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { Expense } from '#core/records/expense.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { clients, projects } from '#testing/samples/agency.ts';
import { sampleExpense } from '#testing/samples/expense.ts';
import { invoiceNumber, invoiceRow, sampleInvoice } from '#testing/samples/invoice.ts';
import { billExpenseOnce } from './billExpenseOnce.ts';
import { InvoiceCell } from './InvoiceCell.tsx';

const TRAIN = sampleExpense({ id: 14, notes: 'Train', expense: 86, remaining_amount: 86, client_id: 'c2' });
const OFFLINE: ServiceResult = { success: false, error: 'Offline' };

/** What the server has billed, in dollars. */
let billed: number[];
/** What its lines say. */
let words: string[];
/** What becomes of the next requests to bill; those after them are answered. */
let fates: ('refused' | 'lost before' | 'lost after')[];

beforeEach(() => {
  [billed, words, fates] = [[], [], []];
  vi.spyOn(Requests.prototype, 'get').mockImplementation(async (path, about) => {
    const invoice = sampleInvoice({ id: invoiceRow(7), status: 'sent', total: 700 });
    if (path === 'invoice/1007') return { success: true, invoice, account: {}, client: clients[0], timers: [] };
    if (path?.endsWith('candidate-invoices')) {
      const { description } = (about ?? {}) as { readonly description?: string };
      const recurring_item = description === 'Train' ? null : 'Trips';
      const words = { description: 'Train', ...(description && { lines: [description], recurring_item }) };
      return { success: true, invoices: [{ ...invoice, total: '700' }], ...words };
    }
    const amortized_amount = addAmounts(billed);
    const remaining_amount = addAmounts([86, -amortized_amount]);
    return {
      success: true,
      expense: TRAIN,
      amortized_amount,
      remaining_amount,
      fully_amortized: remaining_amount === 0,
      line_items: billed.map((amount, at) => {
        return { item_id: at + 1, invoice_number: '1007', invoice_status: 'sent', invoice_date: '2026-11-02', amount };
      }),
      recurring_items: [],
    };
  });
  vi.spyOn(Requests.prototype, 'post').mockImplementation(async (path, body) => {
    const line = /^invoice-timer\/(\d+)\/save$/.exec(path ?? '')?.[1];
    if (line) {
      words[Number(line) - 1] = (body as { readonly invoice_notes: string }).invoice_notes;
      return { success: true };
    }
    const fate = fates.shift();
    if (fate === 'refused') return { success: false, status: 409, message: 'Invoice 1007 is locked.' };
    if (fate === 'lost before') return OFFLINE;
    const { amount: part, description } = body as { readonly amount: number | null; readonly description: string };
    const amount = part ?? addAmounts([86, ...billed.map((sum) => -sum)]);
    words.push(description);
    billed.push(amount);
    return fate === 'lost after' ? OFFLINE : { success: true, amount_added: amount };
  });
});

function Row() {
  const [expense, setExpense] = useState<Expense>(TRAIN);
  return <InvoiceCell expense={expense} onBilled={setExpense} onShowBilled={() => {}} />;
}

async function openPicker() {
  const { user } = renderInApp(<Row />, { state: { clients, projects } });
  await user.click(screen.getByRole('button', { name: 'Add to invoice…: Train' }));
  const invoice = await screen.findByRole('button', { name: /#1007/ });
  const bill = async (answer = 'Add to invoice') => {
    await user.click(invoice);
    const question = await screen.findByRole('alertdialog');
    const text = question.textContent;
    await user.click(screen.getByRole('button', { name: answer }));
    return text;
  };
  return { user, invoice, bill, field: screen.getByRole('textbox', { name: /AMOUNT/ }) };
}

test('asks before it bills, and bills an expense in portions', async () => {
  const { user, invoice, bill, field } = await openPicker();
  expect(document.activeElement).toBe(field);
  await user.type(field, '0');
  await user.click(invoice);
  await screen.findByText(/above 0/);
  await user.clear(field);
  await user.type(field, '$30.50');
  expect(await bill('Cancel')).toMatch(/Bill \$30.50 to Kestrel Outdoor\?.*#1007.*sent.*will read “Train”\.Cancel/);
  expect(billed).toEqual([]);

  await bill();
  await user.click(await screen.findByRole('button', { name: 'Bill more ($55.50 left): Train' }));
  screen.getByRole('button', { name: '$30.50 / $86.00: Train' });
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: /AMOUNT/ }).value).toBe('');
  await user.click(await screen.findByRole('button', { name: /#1007/ }));
  await user.dblClick(await screen.findByRole('button', { name: 'Add to invoice' }));
  await screen.findByRole('button', { name: 'fully billed: Train' });
  expect(billed).toEqual([30.5, 55.5]);
});

test('shows what the client will read, which can be corrected first and outlives the picker', async () => {
  const { user, bill } = await openPicker();
  const line = screen.getByRole('textbox', { name: 'LINE ON THE INVOICE' });
  expect(line).toHaveProperty('value', 'Train');
  await user.type(line, ' to the harbour');
  expect(await bill('Cancel')).toMatch(/will read “Train to the harbour”\..*“Trips” charges/);
  await user.keyboard('{Escape}');
  await user.click(screen.getByRole('button', { name: 'Add to invoice…: Train' }));
  await user.click(await screen.findByRole('button', { name: /#1007/ }));
  await user.click(await screen.findByRole('button', { name: 'Add to invoice' }));
  await screen.findByRole('button', { name: 'fully billed: Train' });
  expect(words).toEqual(['Train to the harbour']);
});

test('nobody is asked while it is unknown what the client will read, and pays already', async () => {
  const { user, invoice, bill } = await openPicker();
  vi.mocked(Requests.prototype.get).mockResolvedValueOnce(OFFLINE);
  await user.click(invoice);
  await screen.findByText(/does not answer/);
  expect(screen.queryByRole('alertdialog')).toBeNull();
  expect(await bill('Cancel')).toContain('will read “Train”');
});

test('whoever closes the picker while it looks at the invoice is asked nothing later', async () => {
  const { user, invoice } = await openPicker();
  let answer: (now: ServiceResult) => void = () => {};
  const get = vi.mocked(Requests.prototype.get);
  const now = await get('invoice/1007');
  get
    .mockResolvedValueOnce({ success: true, invoices: [] })
    .mockReturnValueOnce(new Promise((done) => (answer = done)));
  await user.click(invoice);
  await waitFor(() => expect(get.mock.lastCall![0]).toBe('invoice/1007'));
  await user.keyboard('{Escape}');
  await act(async () => answer(now));
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test.each([
  ['refused', /locked/],
  ['lost before', /may have been billed/],
  ['lost after', undefined],
] as const)('bills once and keeps the amount when a try is %s', async (fate, notice) => {
  fates = [fate];
  const { bill, field, user } = await openPicker();
  await user.type(field, '20');
  await bill();
  if (notice) {
    expect((await screen.findByRole('alert')).textContent).toMatch(notice);
    expect(field).toHaveProperty('value', '20');
    await bill();
  }
  await screen.findByRole('button', { name: 'Bill more ($66.00 left): Train' });
  expect(billed).toEqual([20]);
});

test('bills another portion, once the list has shown that the first was billed without an answer', async () => {
  const portion = { invoice: { id: invoiceRow(7), invoice_id: invoiceNumber('1007') }, amount: 20 };
  fates = ['lost after'];
  vi.mocked(Requests.prototype.get).mockResolvedValueOnce(OFFLINE);
  expect(await billExpenseOnce({ ...portion, expense: TRAIN })).toMatchObject({ outcome: 'unknown' });
  await billExpenseOnce({ ...portion, expense: { ...TRAIN, amortized_amount: 20, remaining_amount: 66 } });
  expect(billed).toEqual([20, 20]);
});

test('words that are corrected after a try without an answer are what the client reads', async () => {
  const portion = { expense: TRAIN, invoice: { id: invoiceRow(7), invoice_id: invoiceNumber('1007') }, amount: 20 };
  fates = ['lost after'];
  vi.mocked(Requests.prototype.get).mockResolvedValueOnce(OFFLINE);
  expect(await billExpenseOnce({ ...portion, description: 'Train' })).toMatchObject({ outcome: 'unknown' });
  expect(await billExpenseOnce({ ...portion, description: 'Harbour' })).toMatchObject({ outcome: 'done' });
  expect([billed, words]).toEqual([[20], ['Harbour']]);
});
