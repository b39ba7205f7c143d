import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { day, readFields } from '../../sentFields.ts';
import { visibleClients } from '../company/clients.ts';
import { timerTerms } from '../time/timerTerms.ts';
import { addToInvoice } from './addToInvoice.ts';
import { type ChosenToBill, chosenToBill } from './chosenToBill.ts';
import { numberedInvoice } from './invoiceDocuments.ts';
import { itemPlaces } from './itemPlaces.ts';
import { newInvoice } from './newInvoice.ts';
import { nextNumber } from './nextNumber.ts';
import { unlocked } from './unlocked.ts';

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
      refuseOthersThan(client.billable_client_id ?? client.id, chosen, call);
      const { start = null, end = null } = readFields({ start: day, end: day }, sent);
      const invoice = newInvoice(client, { start_date: start, end_date: end }, call);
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
function refuseOthersThan(payer: string, { timers, items, contracts }: ChosenToBill, call: Call): void {
  const { records } = call;
  const projectOf = (id: string | null) => records.projects.find((row) => row.id === id);
  const clients = new Set([
    ...timers.map((row) => timerTerms(row, records).client?.id),
    ...items.map(itemPlaces(call)).map((place) => place.client_id),
    ...contracts.map(({ contract }) => contract.client_id ?? projectOf(contract.project_id)?.client_id),
  ]);
  const other = records.clients.find((row) => clients.has(row.id) && (row.billable_client_id ?? row.id) !== payer);
  if (other) throw new Refusal(409, `Some of this is for ${other.name}, who gets invoices of their own.`);
}
