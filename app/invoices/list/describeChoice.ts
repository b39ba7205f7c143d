/*
 * Puts a choice into one line of text that leaves out what does not narrow the list.
 */
import type { InvoiceChoice } from './invoiceChoice.ts';

/**
 * Month 3 stands at index 2 here.
 */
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

/** "March 2026 · open, sent · Birch & Co · ≥ $50 · page 2" */
export function describeChoice(choice: InvoiceChoice, clientName: string | undefined): string {
  const { tab, month, status, client, search, amount, compare, page } = choice;
  // Month 0 looks up index -1 and finds nothing, so the year stands alone. Empty and false parts
  // are dropped at the end, before the dots are set.
  const parts = [
    [MONTHS[month - 1], tab === 'all' ? 'all years' : tab].filter(Boolean).join(' '),
    status.join(', '),
    client && (clientName ?? 'one client'),
    search && `“${search}”`,
    amount && `${COMPARISONS[compare]} $${amount}`,
    page > 0 && `page ${page + 1}`,
  ];
  return parts.filter(Boolean).join(' · ');
}
