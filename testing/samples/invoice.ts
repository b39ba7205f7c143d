import type { Invoice, InvoiceLine, InvoiceNumber, InvoicePayment, InvoiceRowId } from '#core/records/invoice.ts';
import { MY_COMPANY_ID } from './person.ts';

export const invoiceRow = (id: number) => id as InvoiceRowId;
export const invoiceNumber = (number: string) => number as InvoiceNumber;

/** One that nobody has paid yet, numbered by its id: 1 is "1001". */
export function sampleInvoice({ id = invoiceRow(1), ...fields }: Partial<Invoice> = {}): Invoice {
  return {
    id,
    invoice_id: invoiceNumber(String(1000 + id)),
    status: 'open',
    date: '2027-01-04',
    date_formatted: 'Jan 04 2027',
    start_date: '2026-12-01',
    start_date_formatted: 'Dec 01 2026',
    end_date: '2026-12-31',
    end_date_formatted: 'Dec 31 2026',
    due_date: null,
    paid_at: null,
    created_at: '2027-01-04 15:00:00',
    client: { id: 'c1', name: 'Kestrel Outdoor', color: null, client_company_id: null, billable_client_id: null },
    to_client_id: 'c1',
    from_company_id: MY_COMPANY_ID,
    projects: [],
    total: 100,
    total_locked: false,
    is_locked: false,
    service_fee_percent: null,
    service_fee_flat: null,
    service_fee_amount: null,
    display_mode: 'timer',
    user_payable: null,
    payments: [],
    note: null,
    payment_notes: null,
    comments_count: 0,
    quickbooks_invoice_id: null,
    quickbooks_modified_at: null,
    ...fields,
  };
}

/** An hour for $100, without a project or a task. */
export function sampleInvoiceLine(fields: Partial<InvoiceLine> = {}): InvoiceLine {
  return {
    id: 1,
    project_id: null,
    projectname: null,
    client_name: null,
    report_at: '2026-12-14 15:00:00',
    notes: null,
    invoice_notes: null,
    notes_display: null,
    task_id: null,
    task_title: null,
    task: null,
    client_rate: 100,
    time: 1,
    invoice_time_rounded: 1,
    invoice_duration: null,
    duration: 3600,
    is_billable: true,
    user_rate: null,
    user: null,
    contract_id: null,
    contract_amount: null,
    contract_type: null,
    contract_name: null,
    ...fields,
  };
}

/** A check for the first of them. */
export function samplePayment(fields: Partial<InvoicePayment> = {}): InvoicePayment {
  return {
    id: 1,
    invoice_id: invoiceNumber('1001'),
    amount: 100,
    type: 'check',
    client: null,
    check_no: '1184',
    check_date: '2027-01-11',
    fee: null,
    note: null,
    company_user_id: null,
    created_at: '2027-01-11 15:00:00',
    client_payment_id: null,
    ...fields,
  };
}
