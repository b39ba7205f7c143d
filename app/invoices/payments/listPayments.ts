import { balance } from '#core/lib/invoices/invoiceTotal.ts';
import { readInstant } from '#core/lib/time.ts';
import type { ClientPayment, InvoiceNumber } from '#core/records/invoice.ts';
import type { SortDirection } from '#core/records/sortDirection.ts';

/** An empty one lets all pass. */
export interface PaymentFilters {
  /** The client's `id`. */
  readonly client: string;
  readonly year: string;
  readonly status: '' | keyof typeof PAYMENT_STATUSES;
}

/** How far payments are applied, told from what is left of them. */
export const PAYMENT_STATUSES = {
  applied: { label: 'Fully Applied', fits: (left: number) => left === 0 },
  remaining: { label: 'Partially Applied', fits: (left: number) => left > 0 },
  overapplied: { label: 'Over-applied', fits: (left: number) => left < 0 },
} as const;

export const ALL_PAYMENTS: PaymentFilters = { client: '', year: '', status: '' };

/** What no invoice got of a payment; below 0 where invoices got more than came in. */
export const leftAmount = ({ amount, invoice_payments_sum_amount }: ClientPayment): number =>
  balance(Number(amount ?? 0), [{ amount: invoice_payments_sum_amount }]).remaining;

/** The invoices that got a part of it, each once. */
export const paidInvoices = ({ invoice_payments }: ClientPayment): readonly InvoiceNumber[] =>
  [...new Set(invoice_payments.map((part) => part.invoice?.invoice_id ?? part.invoice_id))].filter(Boolean);

const yearOf = ({ payment_date, created_at }: ClientPayment) =>
  payment_date?.slice(0, 4) ?? readInstant(created_at)?.format('YYYY');

const SORT_VALUES = {
  type: ({ type }) => type ?? 'check',
  client: ({ client }) => client?.name.toLowerCase() ?? '',
  check_no: ({ check_no }) => check_no?.toLowerCase() ?? '',
  invoices: ({ invoice_payments }) => invoice_payments.length,
  amount: ({ amount }) => Number(amount ?? 0),
  left_amount: leftAmount,
  payment_date: ({ payment_date }) => payment_date ?? '',
  created_at: ({ created_at }) => created_at,
} as const satisfies Record<string, (payment: ClientPayment) => string | number>;

export interface PaymentOrder {
  readonly key: keyof typeof SORT_VALUES;
  readonly direction: SortDirection;
}

/** What the filters offer: clients by name, years from the newest. */
export function paymentChoices(payments: readonly ClientPayment[]) {
  const clients = new Map<string, NonNullable<ClientPayment['client']>>();
  for (const { client } of payments) if (client && !clients.has(client.id)) clients.set(client.id, client);
  const years = new Set(payments.flatMap((payment) => yearOf(payment) ?? []));
  return {
    clients: [...clients.values()].sort((a, b) => a.name.localeCompare(b.name)),
    years: [...years].sort().reverse(),
  };
}

/** The payments that pass the filters, in their order. */
export function listPayments(
  payments: readonly ClientPayment[],
  { client, year, status }: PaymentFilters,
  { key, direction }: PaymentOrder,
): readonly ClientPayment[] {
  const valueOf: (payment: ClientPayment) => string | number = SORT_VALUES[key];
  const sign = direction === 'asc' ? 1 : -1;
  return payments
    .filter(
      (payment) =>
        (!client || payment.client?.id === client) &&
        (!year || yearOf(payment) === year) &&
        (!status || PAYMENT_STATUSES[status].fits(leftAmount(payment))),
    )
    .map((payment) => ({ payment, value: valueOf(payment) }))
    .sort((a, b) => (a.value < b.value ? -sign : a.value > b.value ? sign : 0))
    .map(({ payment }) => payment);
}
