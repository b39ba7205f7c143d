import { addAmounts, roundToCents, shareCents } from '#core/lib/money.ts';
import { type Call, Refusal } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { addToInvoice } from '../invoices/addToInvoice.ts';
import type { InvoiceItemRow, InvoiceRow } from '../invoices/invoiceRecords.ts';
import { keepFormerLines } from '../invoices/keepFormerLines.ts';
import { newItem } from '../invoices/newItem.ts';
import { billingOfExpense, chargeOf } from './billingOfExpense.ts';
import type { ExpenseRow } from './expenseRecords.ts';

interface Portion {
  /** Dollars; none for all that is left. */
  readonly part: number | null;
  /** What the client reads, where nobody has written that down yet. */
  readonly description: string;
}

/** Puts an expense on an invoice. Gives the dollars. */
export function billExpense(
  expense: ExpenseRow,
  invoice: InvoiceRow,
  { part, description }: Portion,
  call: Call,
): number {
  const { records } = call;
  const { waiting, unclaimed } = billingOfExpense(expense, records);
  const left = addAmounts([unclaimed, ...waiting.map(chargeOf)]);
  if (left === 0) throw new Refusal(409, 'Nothing of this expense is left to bill.');
  const amount = part ?? left;
  if (amount > left) throw new Refusal(409, `Only $${left.toFixed(2)} of this expense is left to bill.`);

  // What waits already goes along, with the words that somebody gave it, once the rest isn't enough.
  const items: InvoiceItemRow[] = [];
  let rest = amount;
  for (const row of waiting) {
    if (rest <= unclaimed) break;
    keepFormerLines([row], records);
    const item = chargeOf(row) > rest ? takePart(row, rest, records) : row;
    items.push(change(records.invoiceItems, item, { is_billable: true }));
    rest = roundToCents(rest - chargeOf(item));
  }
  if (rest > 0) {
    const { id: expense_id, project_id, report_at } = expense;
    const date = report_at.slice(0, 10);
    items.push(newItem({ project_id, description, amount: rest, date, expense_id }, records));
  }
  addToInvoice(invoice.invoice_id, { timers: [], items, contracts: [] }, call);
  return amount;
}

/** The lines that this would add, as the client reads them there. */
export function linesToBill(expense: ExpenseRow, invoice: InvoiceRow, portion: Portion, call: Call): string[] {
  const { invoices, invoiceItems } = call.records;
  const after = { ...call.records, invoices: [...invoices], invoiceItems: [...invoiceItems] };
  billExpense(expense, invoice, portion, { ...call, records: after });
  const isNew = (row: InvoiceItemRow) => row.invoice_id === invoice.invoice_id && !invoiceItems.includes(row);
  return after.invoiceItems.filter(isNew).map((row) => row.description);
}

/** Makes two of an item that waits, each with its share of the cost and of the expense. */
function takePart(whole: InvoiceItemRow, amount: number, records: Records): InvoiceItemRow {
  const { id: _id, paid_amount, portion, ...fields } = whole;
  const price = chargeOf(whole);
  const sharesOf = (sum: number) => shareCents([amount, price - amount].map((part) => (sum * part) / price));
  const [prices, costs, portions] = [price, paid_amount ?? 0, portion ?? 0].map(sharesOf);
  const [taken, kept] = [0, 1].map((at) => ({
    amount: prices![at]!,
    hours: 1,
    ...(paid_amount && { paid_amount: costs![at]! }),
    ...(portion && { portion: portions![at]! }),
  }));
  change(records.invoiceItems, whole, kept!);
  return newItem({ ...fields, invoice_id: null, ...taken! }, records);
}
