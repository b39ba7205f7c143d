import { daysUntil } from '../lib/time.ts';

type Text = string | null | undefined;

/** Runs on past its last day. */
export function isContractOverdue(
  contract: { readonly end_date?: Text; readonly status?: Text } | null | undefined,
): boolean {
  return isPast(contract?.end_date) && (!contract?.status || contract.status === 'active');
}

/** Sent, not paid, and its due date is over. */
export function isInvoiceOverdue(
  invoice: { readonly status?: Text; readonly paid_at?: Text; readonly due_date?: Text } | null | undefined,
): boolean {
  return invoice?.status === 'sent' && !invoice.paid_at && isPast(invoice.due_date);
}

function isPast(day: Text): boolean {
  return (daysUntil(day) ?? 0) < 0;
}
