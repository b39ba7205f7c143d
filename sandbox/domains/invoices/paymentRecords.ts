import type { ClientPayment, InvoicePayment } from '#core/records/invoice.ts';

export interface ClientPaymentRow extends Pick<
  ClientPayment,
  'id' | 'type' | 'check_no' | 'payment_date' | 'payment_note' | 'company_user_id' | 'created_at'
> {
  readonly company_id: number;
  readonly client_id: string | null;
  /** The whole sum, applied or not. */
  readonly amount: number;
  readonly fee: number | null;
  /** Whether it was written down with the invoice that it pays: it follows that payment, until it is saved by itself. */
  readonly is_of_invoice?: boolean;
  /** Set when it was imported. */
  readonly quickbooks_payment_id?: string;
}

export type InvoicePaymentRow = Omit<InvoicePayment, 'client' | 'invoice' | 'amount' | 'fee'> & {
  readonly amount: number;
  readonly fee: number | null;
  readonly quickbooks_payment_id?: string;
};

export interface PaymentRecords {
  /** Money from clients. */
  clientPayments: ClientPaymentRow[];
  /** What each invoice got of it. */
  invoicePayments: InvoicePaymentRow[];
  /** The last id that was given in each of these lists, also when that payment is deleted. */
  lastPayments: { readonly kind: 'clientPayments' | 'invoicePayments'; readonly last_id: number }[];
}
