/*
 * Prices a bill before it exists. It puts the time and prices on a made-up invoice in a copy of
 * the records, then counts that invoice's lines; the real records stay as they are.
 */
import { subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Records } from '../../records.ts';
import { fixedTerms } from './fixedTerms.ts';
import { invoiceLines } from './invoiceLines.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import type { TimeToBill } from './timeToBill.ts';

const DRAFT = 'draft' as InvoiceNumber;

/** What an invoice of some time and prices would come to: its lines are counted as they would be. */
export function draftTotal({ timers, contracts }: TimeToBill, records: Records): number {
  const invoice = { invoice_id: DRAFT, date: '' } as InvoiceRow;
  const prices = contracts.map(({ contract, amount, month }, place) => {
    return { id: place, invoice_id: DRAFT, contract_id: contract.id, amount, month };
  });
  // The fixed terms come last, so they replace the timer's own contract and rate. Stored items are
  // left out.
  const draft = {
    ...records,
    invoices: [invoice],
    invoiceItems: [],
    timers: timers.map((row) => ({ ...row, invoice_id: DRAFT, ...fixedTerms(row, records) })),
    billedContracts: [...records.billedContracts, ...prices],
  };
  return subtotal(invoiceLines(DRAFT, draft));
}
