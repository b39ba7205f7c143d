import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { daysFrom } from '../../daysFrom.ts';
import { day, readFields } from '../../sentFields.ts';
import { visibleClients } from '../company/clients.ts';
import { companyToday } from '../contracts/contracts.ts';
import { timerTerms } from '../time/timerTerms.ts';
import { addToInvoice } from './addToInvoice.ts';
import { BLANK_INVOICE } from './blankInvoice.ts';
import { type ChosenToBill, chosenToBill } from './chosenToBill.ts';
import { numberedInvoice } from './invoiceDocuments.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { nextNumber, nextRowId } from './nextNumber.ts';
import { unlocked } from './unlocked.ts';

/** Days that a client has to pay. */
const DUE_AFTER = 30;

/** Puts tracked time and contracts on invoices, each once. */
export const invoicing: Routes = {
  // Reserves nothing: of two windows with one number the first gets it.
  'POST get_invoice_id': {
    for: 'owners',
    answer: ({ records }) => ({ invoice_id: nextNumber(records) }),
  },

  'POST invoice/create': {
    for: 'owners',
    needs: ['client', 'invoice_id'],
    answer(call) {
      const { sent, records } = call;
      const client = found(
        visibleClients(call).find(({ id }) => id === sent.client),
        'Client',
      );
      // It says the same of all other numbers, whoever has them.
      if (String(sent.invoice_id) !== nextNumber(records)) {
        throw new Refusal(409, `${String(sent.invoice_id)} isn't the next invoice number any more. Try again.`);
      }
      const chosen = chosenToBill(call);
      const payer = client.billable_client_id ?? client.id;
      refuseOthersThan(payer, chosen, call);
      const invoice = newInvoice(client.id, payer, call);
      records.invoices.push(invoice);
      addToInvoice(invoice.invoice_id, chosen, call);
      return { invoice_id: invoice.invoice_id };
    },
  },

  // Takes another client's time, too: whoever adds it has chosen the invoice by its number.
  'POST invoice/add-timers/<number>': {
    for: 'owners',
    answer(call) {
      const invoice = unlocked(numberedInvoice(call.path.number, call));
      if (invoice.status === 'voided') throw new Refusal(409, `Invoice ${invoice.invoice_id} is voided.`);
      addToInvoice(invoice.invoice_id, chosenToBill(call), call);
      return {};
    },
  },
};

/** An invoice is for one client, and for those that bill through it. */
function refuseOthersThan(payer: string, { timers, items, contracts }: ChosenToBill, { records }: Call): void {
  const projectOf = (id: string | null) => records.projects.find((row) => row.id === id);
  const clients = new Set([
    ...timers.map((row) => timerTerms(row, records).client?.id),
    ...items.map((row) => projectOf(row.project_id)?.client_id),
    ...contracts.map(({ contract }) => contract.client_id ?? projectOf(contract.project_id)?.client_id),
  ]);
  const other = records.clients.find((row) => clients.has(row.id) && (row.billable_client_id ?? row.id) !== payer);
  if (other) throw new Refusal(409, `Some of this is for ${other.name}, who gets invoices of their own.`);
}

function newInvoice(client_id: string, to_client_id: string, call: Call): InvoiceRow {
  const { records, me, clock, sent } = call;
  const { start = null, end = null } = readFields({ start: day, end: day }, sent);
  const date = companyToday(call);
  return {
    ...BLANK_INVOICE,
    id: nextRowId(records),
    invoice_id: nextNumber(records),
    status: 'open',
    date,
    start_date: start,
    end_date: end,
    due_date: daysFrom(new Date(date)).day(DUE_AFTER),
    created_at: serverTime(clock.now()),
    client_id,
    to_client_id,
    from_company_id: me.company_id,
    total: 0,
  };
}
