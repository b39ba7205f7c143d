import type { Company } from './company.ts';
import type { Invoice, InvoiceClient, InvoiceStatus } from './invoice.ts';
import { amount, byKey, list, needed, neededNumber, record } from './record.ts';

type AmountsByKey = Readonly<Record<string, number | null>>;

/** The company as its invoices name it. */
export interface InvoiceAccount extends Pick<
  Company,
  | 'id'
  | 'legal_name'
  | 'tax_id'
  | 'address1'
  | 'city'
  | 'state'
  | 'zip'
  | 'phone'
  | 'logo'
  | 'invoice_email'
  | 'payment_method'
> {
  readonly fullname: string | null;
  /** In which its invoices count days; empty: the reader's own. Without it, the company's settings tell. */
  readonly timezone?: string;
}

/** Who earns a part of what a contract on the invoice bills. */
export interface InvoiceCommission {
  readonly commission_percent: number | null;
  readonly commission_recipient_name: string | null;
  readonly commission_amount: number | null;
}

/** The invoices of one status in a year. */
export interface YearTotal {
  readonly year: number;
  readonly count: number;
  readonly total_amount: number | null;
}

/** All that a client was billed. */
export interface ClientInvoices {
  readonly client: Pick<InvoiceClient, 'id' | 'name' | 'color' | 'billable_client_id'>;
  readonly summary: Readonly<Record<InvoiceStatus, readonly YearTotal[]>>;
  readonly details: readonly BilledInvoice[];
  /** By year, and for "all". */
  readonly profits: AmountsByKey;
}

interface BilledInvoice extends Pick<Invoice, 'invoice_id' | 'status' | 'date'> {
  readonly amount: number | null;
}

/** Dollars by month ("YYYY-MM"). */
export interface InvoiceGraph {
  readonly labor_cost: AmountsByKey;
  readonly paid_billable: AmountsByKey;
  readonly total_billable: AmountsByKey;
  readonly non_invoiced_amounts: AmountsByKey;
}

export const invoiceAccount = record<InvoiceAccount>({ id: neededNumber });

export const invoiceCommission = record<InvoiceCommission>({ commission_percent: amount, commission_amount: amount });

export const yearTotal = record<YearTotal>({ year: neededNumber, count: 0, total_amount: amount });

const years = list(yearTotal);

export const clientInvoices = record<ClientInvoices>({
  client: record<ClientInvoices['client']>({ id: needed, name: '' }),
  summary: record<ClientInvoices['summary']>({ open: years, sent: years, paid: years, voided: years }),
  details: list(record<BilledInvoice>({ invoice_id: needed, amount, status: needed })),
  profits: byKey(amount),
});

export const invoiceGraph = record<InvoiceGraph>({
  labor_cost: byKey(amount),
  paid_billable: byKey(amount),
  total_billable: byKey(amount),
  non_invoiced_amounts: byKey(amount),
});
