/*
 * Checks the cells of an invoice's row as a person sees them, drawn by the real columns in a table
 * of one row. The first tests compare texts under a fixed clock and zone. The later ones pick a
 * status against a stubbed `fetch` that plays a server on which somebody else may have changed the
 * invoice, and then look at what was sent and which of the shared `steps` were called.
 */
import { screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Invoice } from '#core/records/invoice.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleInvoice, samplePayment } from '#testing/samples/invoice.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { type InvoiceRowSteps, useInvoiceColumns } from './useInvoiceColumns.tsx';

beforeEach(() => {
  // This has to come before the clock is set: that time has no offset and is read in this zone, so
  // 22:00 here is 03:00 on the 13th in UTC. Just `Date` is faked, since waiting for elements needs
  // timers that run.
  vi.stubEnv('TZ', 'America/New_York');
  vi.useFakeTimers({ now: new Date('2026-11-12T22:00:00'), toFake: ['Date'] }); // already the next day in UTC
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
  // The mocks in `steps` live as long as the module, and a call left from one test could satisfy
  // the next one.
  vi.clearAllMocks();
});

/**
 * `satisfies` checks the shape but keeps the mock types.
 */
const steps = {
  onOpenPaymentModal: vi.fn<InvoiceRowSteps['onOpenPaymentModal']>(),
  onOpenNoteModal: vi.fn<InvoiceRowSteps['onOpenNoteModal']>(),
  onOpenInvoiceModal: vi.fn<InvoiceRowSteps['onOpenInvoiceModal']>(),
  onUpdateItem: vi.fn<InvoiceRowSteps['onUpdateItem']>(),
} satisfies InvoiceRowSteps;

/**
 * The columns come from a hook, so a component has to call it.
 */
function Row({ invoice }: { readonly invoice: Invoice }) {
  return <DataTable label="Invoices" columns={useInvoiceColumns(steps)} rows={[invoice]} />;
}

const show = (fields: Partial<Invoice>, state?: Partial<AppState>) =>
  renderInApp(<Row invoice={sampleInvoice(fields)} />, { state });

/** What a column says, with a "|" between its lines. */
function cellOf(head: string): string {
  // With a single row, a heading and its cell have the same index. A heading that isn't there
  // gives -1, hence no cell, and the next line throws.
  const at = screen.getAllByRole('columnheader').findIndex((one) => one.textContent === head);
  const cell = screen.getAllByRole('cell')[at]!;
  // Just the direct children count as lines, so “Overpaid ” and its amount stay together.
  return [...cell.childNodes].map((line) => line.textContent).join('|');
}

/**
 * The ids count up from 1, so that no two payments of an invoice share one.
 */
const paid = (...amounts: readonly number[]) => amounts.map((amount, at) => samplePayment({ id: at + 1, amount }));

const past = { due_date: '2026-11-11' };

test.each<readonly [string, Partial<Invoice>, string, string]>([
  ['a sent one past its due date', { status: 'sent', ...past }, 'Status', 'Sent|Overdue'],
  ['a sent one on its last day', { status: 'sent', due_date: '2026-11-12' }, 'Status', 'Sent'],
  ['one past that date of which nothing is owed', { status: 'sent', ...past, payments: paid(100) }, 'Status', 'Sent'],
  ['an open one past that date', { status: 'open', ...past }, 'Status', 'Open'],
  ['no period', { start_date: null }, 'Start Date', '—'],
  ['a profit', { total: 8400, user_payable: 5220 }, 'Profit', '$3,180.00|37.86%'],
  ['a total of nothing', { total: 0, user_payable: 20 }, 'Profit', '-$20.00'],
  ['no payment', { total: 1000, service_fee_amount: 31.24 }, 'Amount', '$1,031.24'],
  ['a part paid', { service_fee_amount: 5, payments: paid(50, 0.1) }, 'Amount', '$105.00|$54.90'],
  ['all paid', { payments: paid(33.33, 33.33, 33.34) }, 'Amount', '$100.00'],
  ['too much paid', { payments: paid(50, 60) }, 'Amount', '$100.00|Overpaid $10.00'],
  ['written this evening', { created_at: '2026-11-13 01:00:00' }, 'Created', 'Nov 12 2026|Today'],
  ['written last night', { created_at: '2026-11-12 04:59:00' }, 'Created', 'Nov 11 2026|1 Days'],
  [
    'a paid one',
    { created_at: '2026-09-28 12:00:00', status: 'paid', comments_count: 1 },
    'Created',
    'Sep 28 2026|1 Comments',
  ],
])('%s', (_name, fields, head, text) => {
  show(fields);
  expect(cellOf(head)).toBe(text);
});

test.each([
  ['client', /\$3,180|37\.86/, '$8,400.00'],
  ['worker', /\$|37\.86/, 'Sent'],
] as const)('who presents to a %s shows them no figure of others', (presentationMode, hidden, shown) => {
  // A payment of 8000 leaves 400 open, so the amount has a second line, which must be hidden from
  // a worker as well.
  const money = { total: 8400, user_payable: 5220, payments: paid(8000) };
  const { container } = show({ status: 'sent', ...money }, { presentationMode });
  expect(textOnScreen(container)).not.toMatch(hidden);
  expect(textOnScreen(container)).toContain(shown);
});

test('“Undo” takes nothing back that somebody has changed since, and the row follows them', async () => {
  const stored = sampleInvoice({ status: 'sent' });
  let present = stored;
  // Reads and writes get the same answer, with the invoice under both names. A PUT is merged into
  // `present`, so a later read sees it.
  vi.stubGlobal('fetch', async (_url: string, { method, body }: RequestInit = {}) => {
    if (method === 'PUT') present = { ...present, ...JSON.parse(body as string) };
    const others = { account: { id: 1 }, client: sampleClient(), timers: [] };
    return Response.json({ success: true, invoice: present, invoices: present, ...others });
  });
  const { user } = show(stored);
  await user.click(screen.getByRole('button', { name: 'Status: 1001 Sent' }));
  await user.click(screen.getByRole('menuitem', { name: 'Open' }));
  const undo = await screen.findByRole('button', { name: 'Undo' });
  // Somebody else's change has to come after the row's own, so it waits for “Undo” to appear; any
  // earlier, the PUT of “Open” could overwrite it.
  present = { ...present, status: 'paid' };
  await user.click(undo);
  await screen.findByText('The invoice has been changed since.');
  // Had the undo been sent, its PUT would have put another status here.
  expect(present.status).toBe('paid');
  expect(steps.onUpdateItem).toHaveBeenLastCalledWith(expect.objectContaining({ id: stored.id, status: 'paid' }));
});

// Each case names what is picked, what the server has by then, and the step that must follow. The
// first shows that picking the status it already has is still sent and leads to the note.
test.each([
  ['Sent', 'sent', 'onOpenNoteModal'],
  ['Sent', 'paid', undefined],
  ['Paid', 'sent', 'onOpenPaymentModal'],
] as const)('“%s” is picked for a sent invoice that is “%s” by now', async (picked, present, next) => {
  const stored = sampleInvoice({ status: 'sent' });
  const status = picked.toLowerCase();
  const changes: unknown[] = [];
  vi.stubGlobal('fetch', async (_url: string, { method, body }: RequestInit = {}) => {
    // A read tells what the server has by now, while the row still shows “Sent”.
    if (method !== 'PUT') {
      const others = { account: { id: 1 }, client: sampleClient(), timers: [] };
      return Response.json({ success: true, invoice: { ...stored, status: present }, ...others });
    }
    changes.push(JSON.parse(body as string));
    // The answer has the picked status whatever the body says, so `changes` is what proves the
    // request.
    return Response.json({ success: true, invoices: { ...stored, status } });
  });
  const { user } = show(stored);
  await user.click(screen.getByRole('button', { name: 'Status: 1001 Sent' }));
  await user.click(screen.getByRole('menuitem', { name: picked }));
  if (next) {
    await vi.waitFor(() =>
      expect(steps[next]).toHaveBeenCalledWith(expect.objectContaining({ id: stored.id, status })),
    );
    // Exactly one PUT, with nothing but the id and the status: other fields of an outdated row
    // must not go along.
    expect(changes).toEqual([{ id: stored.id, status }]);
  } else {
    // The message has to be awaited first, since right after the click `changes` would be empty in
    // any case.
    await screen.findByText('Somebody else has made this invoice “Paid” meanwhile.');
    expect(changes).toEqual([]);
    expect(steps.onUpdateItem).toHaveBeenCalledWith(expect.objectContaining({ id: stored.id, status: present }));
  }
});
