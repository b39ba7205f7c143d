import type { Invoice, InvoiceLine } from '#core/records/invoice.ts';

type Worked = Pick<InvoiceLine, 'duration' | 'user_rate' | 'user'>;

interface Profit {
  readonly profit: number;
  /** Percent of the total. */
  readonly margin: number;
}

/**
 * What is left of an invoice's total once its workers and the costs that it recharges are paid. The pay follows from the
 * lines where no sum is known.
 */
export function invoiceProfit(
  total: number,
  { user_payable, expense_cost }: Pick<Invoice, 'user_payable' | 'expense_cost'>,
  lines: readonly Worked[],
): Profit {
  const pay = user_payable ?? lines.reduce((sum, line) => sum + payOf(line), 0);
  const profit = total - pay - (expense_cost ?? 0);
  return { profit, margin: total === 0 ? 0 : (100 * profit) / total };
}

const payOf = ({ duration, user_rate, user }: Worked): number =>
  (duration / 3600) * (user_rate || user?.default_user_rate || 0);
