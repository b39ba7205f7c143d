import { subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import { changeTimers } from '../time/changeTimers.ts';
import { changeInvoice, followLines } from './changeInvoice.ts';
import type { ChosenToBill } from './chosenToBill.ts';
import { fixedTerms } from './fixedTerms.ts';
import { invoiceLines } from './invoiceLines.ts';
import { keepFormerLines } from './keepFormerLines.ts';

/** Puts what was chosen on an invoice. */
export function addToInvoice(invoice_id: InvoiceNumber, { timers, items, contracts }: ChosenToBill, call: Call): void {
  const { records, clock } = call;
  const invoiced_at = serverTime(clock.now());
  const priced = new Map(contracts.map((row) => [row.contract.id, row.month]));
  const former = records.billedContracts.filter((row) => priced.get(row.contract_id) === row.month);
  keepFormerLines([...timers, ...items, ...former], records);
  const before = subtotal(invoiceLines(invoice_id, records));

  for (const row of items) change(records.invoiceItems, row, { invoice_id });
  for (const { contract, amount, month } of contracts) {
    const id = nextId(records.billedContracts);
    records.billedContracts.push({ id, invoice_id, contract_id: contract.id, amount, month });
  }
  changeTimers(
    timers.map((row) => [row, { invoice_id, invoiced_at, task_line: null, ...fixedTerms(row, records) }]),
    call,
  );
  followLines(invoice_id, records);

  // One that was sent may have been billed at more or less than its lines: what is new comes on top.
  const invoice = records.invoices.find((row) => row.invoice_id === invoice_id)!;
  if (invoice.status === 'open' || invoice.total_locked) return;
  const added = subtotal(invoiceLines(invoice_id, records)) - before;
  changeInvoice(invoice, { total: addAmounts([invoice.total, added]) }, records);
}
