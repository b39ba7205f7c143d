import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { changeTimers } from '../time/changeTimers.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms } from '../time/timerTerms.ts';
import type { BilledContractRow, InvoiceItemRow, InvoiceRow } from './invoiceRecords.ts';

/** What stands on an invoice, all of it or a part. */
export interface Billed {
  readonly timers: readonly TimerRow[];
  readonly items: readonly InvoiceItemRow[];
  readonly contracts: readonly BilledContractRow[];
}

export function billedOn({ invoice_id }: InvoiceRow, { records }: Pick<Call, 'records'>): Billed {
  const isOnIt = (row: { readonly invoice_id: string | null }) => row.invoice_id === invoice_id;
  return {
    timers: records.timers.filter(isOnIt),
    items: records.invoiceItems.filter(isOnIt),
    contracts: records.billedContracts.filter(isOnIt),
  };
}

/** A timer without its invoice: a rate that this has fixed goes with it, unless another one holds by now. */
export function withoutInvoice(row: TimerRow, records: Records) {
  const isAgreed = row.client_rate === timerTerms(row, records, true).clientRate;
  return { invoice_id: null, invoiced_at: null, task_line: null, client_rate: isAgreed ? null : row.client_rate };
}

/** Takes something off its invoice, so that another one can bill it. */
export function giveBack({ timers, items, contracts }: Billed, call: Call): void {
  const { records } = call;
  for (const row of items) change(records.invoiceItems, row, { invoice_id: null });
  records.billedContracts = records.billedContracts.filter((row) => !contracts.includes(row));
  changeTimers(
    timers.map((row) => [row, withoutInvoice(row, records)]),
    call,
  );
}
