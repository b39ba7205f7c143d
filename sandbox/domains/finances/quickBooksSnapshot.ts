/*
 * Puts the figures of the connected books next to what is open and unbilled here. Without a
 * connection the answer ends after the first check, so connectedBooks is only reached when booksOf
 * has a connected_at. Results for the month and the year come from the same function, told apart
 * by a date prefix such as 2026-12 or 2026.
 */
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { BookedResult, QuickBooksSnapshot } from '#core/records/finances.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { sumUp } from '../books/accounts.ts';
import { booksOf, connectedBooks } from '../books/connectedBooks.ts';
import { companyToday } from '../contracts/contracts.ts';
import { companyInvoices } from '../invoices/invoiceRecord.ts';
import { openInvoices, sumOpen } from '../money/sums/openInvoices.ts';
import { waitingInAll } from '../money/sums/workByMonth.ts';

/** What the company's books say at this moment, beside what is billed and waits here. */
export function quickBooksSnapshot(call: Call): QuickBooksSnapshot | Pick<QuickBooksSnapshot, 'connected'> {
  if (!booksOf(call)?.connected_at) return { connected: false };
  const { accounts } = connectedBooks(call);
  const { cash_on_hand, accounts_receivable } = sumUp(accounts);
  const today = companyToday(call);
  const open = openInvoices(call);
  return {
    connected: true,
    cash_position: cash_on_hand,
    receivables_total: accounts_receivable,
    pnl: { month: resultSince(today.slice(0, 7), call), ytd: resultSince(today.slice(0, 4), call) },
    tallowmere: {
      outstanding_invoices: sumOpen(open),
      outstanding_count: open.length,
      uninvoiced_time: waitingInAll(call),
    },
    as_of: serverTime(call.clock.now()),
  };
}

/** Of the month or year that so begins. What was billed here counts once it was sent to the books. */
function resultSince(period: string, call: Call): BookedResult {
  const { invoices, expenses, otherTransactions } = connectedBooks(call);
  const isIn = ({ date }: { readonly date: string }) => date.startsWith(period);
  const known = new Set<string | null>(invoices.map(({ qb_id }) => qb_id));
  // An invoice sent to the books may already be among theirs. Only those whose id the books don't
  // list are added, so none counts twice; one without an id stays out.
  const sent = companyInvoices(call).filter(
    (row) => row.quickbooks_invoice_id && !known.has(row.quickbooks_invoice_id),
  );
  const income = addAmounts([
    ...invoices.filter(isIn).map(({ total }) => total),
    ...sent.filter(isIn).map(invoiceAmount),
  ]);
  // Of the other transactions, only checks and bills count as spent, beside the expenses proper.
  const spent = addAmounts(
    [...expenses, ...otherTransactions.Check, ...otherTransactions.Bill].filter(isIn).map(({ amount }) => amount),
  );
  return { income, expenses: spent, net_income: roundToCents(income - spent) };
}
