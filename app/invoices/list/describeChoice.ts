import { INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { InvoiceChoice } from './invoiceChoice.ts';

export const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];

export const COMPARISONS = { greater: '≥', less: '≤' } as const;

/** "2026, March · Open, Sent · Birch & Co · page 1" */
export function describeChoice(choice: InvoiceChoice, clientName: string | undefined): string {
  const { tab, month, status, client, search, amount, compare, page } = choice;
  const parts = [
    [tab === 'all' ? 'All years' : tab, MONTHS[month - 1]].filter(Boolean).join(', '),
    status.map((name) => INVOICE_STATUSES[name]).join(', '),
    client && (clientName ?? 'one client'),
    search && `“${search}”`,
    amount && `${COMPARISONS[compare]} $${amount}`,
    `page ${page + 1}`,
  ];
  return parts.filter(Boolean).join(' · ');
}
