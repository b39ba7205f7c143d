/*
 * Answers owners with a CSV file of their company's client payments, narrowed to the clients that
 * a sent name matches. Each payment is joined with its parts and spread over as many lines as it
 * needs.
 */
import { addAmounts } from '#core/lib/money.ts';
import { PAYMENT_METHODS } from '#core/lib/payments.ts';
import type { Routes } from '../../call.ts';
import { csvFile } from '../../csvFile.ts';
import { namedClients } from '../company/namedClients.ts';
import { companyReceipts } from './clientPayments.ts';

/**
 * Merges the list of small objects into one lookup from type to label.
 */
const LABELS: Readonly<Record<string, string>> = Object.assign({}, ...PAYMENT_METHODS);

const COLUMNS = ['Payment date', 'Client', 'Type', 'Check# / Txn ID', 'Invoice', 'Amount', 'Fee', 'Note'];

export const clientPaymentCsv: Routes = {
  // A line for each invoice that a payment went to, and one for what is left of it: the amounts add up to what came in.
  'GET invoice_payments/csv': {
    for: 'owners',
    answer(call) {
      const { records, sent } = call;
      const name = String(sent.client ?? '');
      const chosen = namedClients(name, records);
      // No name means all payments; a name that matches nobody gives none.
      const receipts = companyReceipts(call).filter((row) => !name || chosen.has(row.client_id));
      const lines = receipts.flatMap((row) => {
        const parts = records.invoicePayments.filter((part) => part.client_payment_id === row.id);
        // 800 with a part of 600 leaves 200, and 900 with a part of 960 leaves -60, which gets a
        // line too.
        const left = addAmounts([row.amount, ...parts.map(({ amount }) => -amount)]);
        const client = records.clients.find(({ id }) => id === row.client_id)?.name;
        // The fee stands on the first line alone, or a sum over the column would count it once per
        // part.
        return [...parts, ...(left === 0 ? [] : [{ invoice_id: null, amount: left }])].map((part, place) => [
          row.payment_date,
          client,
          LABELS[row.type ?? 'check'],
          row.check_no,
          part.invoice_id,
          part.amount,
          place === 0 ? row.fee : null,
          row.payment_note,
        ]);
      });
      return csvFile(COLUMNS, lines);
    },
  },
};
