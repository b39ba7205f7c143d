/*
 * Makes the demo company's invoices, their items and the contract prices they bill, with nearly
 * all dates counted from the given days so that the data stays recent. A local helper fills an
 * invoice from a blank one, and two functions below do the same for items and billed contracts.
 * These rows find their invoice by its number, which is 1000 plus the invoice's id: invoice 4 is
 * "1004". Payments and tests elsewhere use the same numbers, so a changed id or number has to be
 * changed there as well.
 */
import type { Invoice, InvoiceNumber, InvoiceRowId } from '#core/records/invoice.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, clientId, projectId } from '../../demoIds.ts';
import { dayIn } from '../../zones.ts';
import { BLANK_INVOICE } from './blankInvoice.ts';
import type { BilledContractRow, InvoiceItemRow, InvoiceRecords, InvoiceRow } from './invoiceRecords.ts';
import { FIRST_ITEM } from './lineIds.ts';

/**
 * The cast is for the type checker alone: the string is neither checked nor changed.
 */
export const invoiceNumber = (number: string) => number as InvoiceNumber;

export function demoInvoices(days: Days): InvoiceRecords {
  // Month offsets could not promise a date in the last calendar year, so invoice 11 and its items
  // are dated from this: with today in 2025 it is 2024.
  const lastYear = Number(days.day(0).slice(0, 4)) - 1;
  /** Bills a month, counted from this one, on the second of the next. */
  const invoice = (
    id: number,
    client: number,
    status: Invoice['status'],
    month: number,
    total: number,
    more: Partial<InvoiceRow> = {},
  ): InvoiceRow => {
    // The earlier of the two counts, compared as text. A bill for last month is made on the second
    // of this one, but on the first that moment is still ahead, and the time from days.ago is
    // taken instead.
    const created_at = [days.on(days.inMonth(month + 1, 2), '08:00'), days.ago(600)].sort()[0]!;
    // In March, month -1 gives a period from 1 February to the end of February, due on 2 April.
    // What is passed in "more" comes last and wins, but nothing is derived from it: invoice 11 has
    // to give its date as well as its created_at.
    return {
      ...BLANK_INVOICE,
      id: id as InvoiceRowId,
      invoice_id: invoiceNumber(String(1000 + id)),
      status,
      date: dayIn(days.zone, created_at),
      start_date: days.inMonth(month, 1),
      end_date: days.inMonth(month + 1, 0),
      due_date: days.inMonth(month + 2, 2),
      created_at,
      client_id: clientId(client),
      to_client_id: clientId(client),
      from_company_id: AGENCY,
      total,
      ...more,
    };
  };
  // Invoices 4 and 6 share this moment because one check paid both: 1548.50 and 290 make the
  // 1838.50 of the first client payment, which has the same day and time.
  const paid = days.on(days.inMonth(-1, 20), '15:40');

  // Totals are typed in, not counted, so they have to be kept in step with the rows below: the two
  // items of 1011 make 480 + 480 = 960, and the contract prices of 1005 and 1010 equal their
  // totals. The fee of invoice 9 is a share of the sum with the fee in it: (480 + 0.30) / 0.97 is
  // 495.15, which is 15.15 more than 480.
  return {
    invoices: [
      invoice(1, 1, 'open', -1, 3020),
      // Overdue.
      invoice(2, 6, 'sent', -2, 770, { due_date: days.inMonth(-1, 16), note: 'Sent again, no answer yet' }),
      // Paid in part.
      invoice(3, 2, 'sent', -2, 1050, {
        due_date: days.inMonth(1, 2),
        payment_notes: 'ACH, the rest follows next month',
      }),
      invoice(4, 1, 'paid', -2, 1548.5, { paid_at: paid, payment_notes: 'Check #10482' }),
      invoice(5, 4, 'voided', -2, 480, { note: 'Written off: the issue never went out' }),
      // Nobody may change it any more. Another client pays.
      invoice(6, 3, 'paid', -2, 290, {
        to_client_id: clientId(1),
        is_locked: true,
        paid_at: paid,
        payment_notes: 'Check #10482',
      }),
      // Its lines come to more than was agreed.
      invoice(7, 2, 'open', -1, 700, { total_locked: true, note: 'Agreed on $700 by phone' }),
      // One line for each task.
      invoice(8, 1, 'sent', -1, 1050, { display_mode: 'task' }),
      // With a fee on top for the card payment.
      invoice(9, 9, 'sent', -1, 480, {
        service_fee_percent: 3,
        service_fee_flat: 0.3,
        service_fee_amount: 15.15,
      }),
      // Anybody with its link can read it.
      invoice(10, 8, 'sent', -1, 1800, { share_token: 'demo-invoice' }),
      // Last year's, taken over from QuickBooks.
      invoice(11, 4, 'paid', -2, 960, {
        date: `${lastYear}-12-01`,
        start_date: `${lastYear}-09-01`,
        end_date: `${lastYear}-11-30`,
        due_date: `${lastYear}-12-31`,
        paid_at: `${lastYear}-12-18 14:20:00`,
        created_at: `${lastYear}-12-01 14:00:00`,
        quickbooks_invoice_id: 'I-655',
      }),
      // Somebody wrote in its chat.
      invoice(12, 2, 'sent', -1, 735),
    ],
    deletedInvoices: [],
    invoiceItems: [
      item(1, '1004', 1, 'Printed map samples for the hut wardens', 148.5, days.inMonth(-1, 0), 4),
      item(2, '1004', 1, 'Map tiles, monthly share', 100, days.inMonth(-1, 0), 13, null, 2),
      item(3, '1001', 1, 'Map tiles, monthly share', 100, days.inMonth(0, 0), 13, null, 2),
      item(4, '1011', 3, 'Newsletter, autumn issue', 480, `${lastYear}-10-02`),
      item(5, '1011', 3, 'Newsletter, winter issue', 480, `${lastYear}-11-27`),
      // These wait for an invoice.
      item(6, null, 1, 'Typeface licence for the trail signs', 300, days.day(-33), 3, 260),
      item(7, null, 2, 'Stock photographs for the spring catalogue', 180, days.day(-11), null, 120),
      item(8, null, 1, 'Second round of printed map samples', 175, days.day(-4), null, 148.5),
    ],
    billedContracts: [
      contract(1, '1001', 9, 1800),
      contract(2, '1005', 10, 480, days.inMonth(-2, 1).slice(0, 7)),
      contract(3, '1010', 5, 1800),
    ],
  };
}

/**
 * Without a number the item is on no invoice yet. The last three arguments go by place, so an item
 * with a paid amount but no expense passes null first, as items 7 and 8 do.
 */
function item(
  place: number,
  number: string | null,
  project: number,
  description: string,
  amount: number,
  date: string,
  expense_id: number | null = null,
  paid_amount: number | null = null,
  recurring_item_id: number | null = null,
): InvoiceItemRow {
  return {
    id: FIRST_ITEM + place,
    invoice_id: number === null ? null : invoiceNumber(number),
    project_id: projectId(project),
    task_id: null,
    description,
    amount,
    hours: 1,
    is_billable: true,
    paid_amount,
    date,
    expense_id,
    recurring_item_id,
  };
}

/**
 * A month is given for a retainer's price and must read "YYYY-MM", since contractPrice.ts compares
 * it as text to tell which months are billed.
 */
function contract(
  id: number,
  number: string,
  contract_id: number,
  amount: number,
  month: string | null = null,
): BilledContractRow {
  return { id, invoice_id: invoiceNumber(number), contract_id, amount, month };
}
