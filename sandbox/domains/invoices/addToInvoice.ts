/*
 * Moves timers, items and contract prices onto invoices that already exist. The single case goes
 * through the same steps as many, but inside a step that deals with the raised total. Former lines
 * are kept before any row changes, then items and prices are written, then the timers, and at last
 * the invoices follow their lines.
 */
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import { changeTimers } from '../time/changeTimers.ts';
import { followLines } from './changeInvoice.ts';
import type { ChosenToBill } from './chosenToBill.ts';
import { fixedTerms } from './fixedTerms.ts';
import type { BilledContractRow } from './invoiceRecords.ts';
import { itemPlaces } from './itemPlaces.ts';
import { keepFormerLines } from './keepFormerLines.ts';
import { sayMonths } from './sayMonths.ts';
import { withRaisedTotal } from './withRaisedTotal.ts';

/** Puts what was chosen on an invoice. */
export function addToInvoice(invoice_id: InvoiceNumber, chosen: ChosenToBill, call: Call): void {
  withRaisedTotal(invoice_id, call, () => putOnInvoices([{ invoice_id, ...chosen }], call));
}

/** The same for several open invoices in one step: after each step the use of all contracts is counted anew. */
export function putOnInvoices(
  additions: readonly (ChosenToBill & { readonly invoice_id: InvoiceNumber })[],
  call: Call,
): void {
  const { records, clock } = call;
  const invoiced_at = serverTime(clock.now());
  // The same contract and month may have been billed before; such rows are handed on with the
  // former lines.
  const isPriced = ({ contract_id, month }: BilledContractRow) =>
    additions.some(({ contracts }) => contracts.some((row) => row.contract.id === contract_id && row.month === month));
  const former = records.billedContracts.filter(isPriced);
  // Has to run before the rows below get their new invoice, while they still show the old one.
  keepFormerLines([...additions.flatMap(({ timers, items }) => [...timers, ...items]), ...former], records);

  const placeOf = itemPlaces(call);
  for (const { invoice_id, items, contracts } of additions) {
    // Read anew for each invoice, without the items that are about to join it.
    const present = records.invoiceItems.filter((row) => row.invoice_id === invoice_id);
    for (const [row, description] of sayMonths(items, present)) {
      change(records.invoiceItems, row, { invoice_id, description, project_id: placeOf(row).project_id });
    }
    for (const { contract, amount, month } of contracts) {
      const id = nextId(records.billedContracts);
      records.billedContracts.push({ id, invoice_id, contract_id: contract.id, amount, month });
    }
  }
  // All timers of all invoices go in one call, each with its own invoice and its fixed terms.
  changeTimers(
    additions.flatMap(({ invoice_id, timers }) =>
      timers.map((row) => [row, { invoice_id, invoiced_at, task_line: null, ...fixedTerms(row, records) }] as const),
    ),
    call,
  );
  // Only now do items, prices and timers all point to their invoices.
  for (const { invoice_id } of additions) followLines(invoice_id, records);
}
