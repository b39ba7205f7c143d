import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { daysFrom } from '../../daysFrom.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { companyToday } from '../contracts/contracts.ts';
import { BLANK_INVOICE } from './blankInvoice.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { nextNumber, nextRowId } from './nextNumber.ts';

/** Days that a client has to pay. */
const DUE_AFTER = 30;

/** Opens an invoice for a client's work under the next number. Whoever pays for that client gets it. */
export function newInvoice(
  client: Pick<ClientRow, 'id' | 'billable_client_id'>,
  period: Pick<InvoiceRow, 'start_date' | 'end_date'>,
  call: Call,
): InvoiceRow {
  const { records, me, clock } = call;
  const date = companyToday(call);
  const row: InvoiceRow = {
    ...BLANK_INVOICE,
    ...period,
    id: nextRowId(records),
    invoice_id: nextNumber(records),
    status: 'open',
    date,
    due_date: daysFrom(new Date(date)).day(DUE_AFTER),
    created_at: serverTime(clock.now()),
    client_id: client.id,
    to_client_id: client.billable_client_id ?? client.id,
    from_company_id: me.company_id,
    total: 0,
  };
  records.invoices.push(row);
  return row;
}
