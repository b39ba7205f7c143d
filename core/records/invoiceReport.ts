import type { Company } from './company.ts';
import type { Invoice, InvoiceClient, InvoiceNumber, InvoiceStatus } from './invoice.ts';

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
  readonly total_amount: number;
}

/** All that a client was billed. */
export interface ClientInvoices {
  readonly client: Pick<InvoiceClient, 'id' | 'name' | 'color' | 'billable_client_id'>;
  readonly summary: Readonly<Record<InvoiceStatus, readonly YearTotal[]>>;
  readonly details: readonly {
    readonly invoice_id: InvoiceNumber;
    readonly amount: number;
    readonly status: InvoiceStatus;
    readonly date: Invoice['date'];
  }[];
  /** By year, and for "all". */
  readonly profits: Readonly<Record<string, number>>;
}
