import type { Invoice, InvoiceLine } from '#core/records/invoice.ts';

type Worked = Pick<InvoiceLine, 'duration' | 'user_rate' | 'user'>;

interface Profit {
  readonly profit: number;
  /** Percent of the total. */
  readonly margin: number;
}

/** What is left of an invoice's total once its workers are paid. Their pay follows from the lines where no sum is known. */
export function invoiceProfit(
  total: number,
  { user_payable }: Pick<Invoice, 'user_payable'>,
  lines: readonly Worked[],
): Profit {
  const profit = total - (user_payable ?? lines.reduce((sum, line) => sum + payOf(line), 0));
  return { profit, margin: total === 0 ? 0 : (100 * profit) / total };
}

const payOf = ({ duration, user_rate, user }: Worked): number =>
  (duration / 3600) * (user_rate || user?.default_user_rate || 0);
