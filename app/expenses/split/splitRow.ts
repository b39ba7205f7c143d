import { addAmounts, findMoneyError, readAmount, roundToCents } from '#core/lib/money.ts';
import type { Project } from '#core/records/project.ts';
import type { ExpenseSplit } from '#core/services/expenses.ts';

/** A part of an expense, as it is typed. */
export interface SplitRow {
  readonly expense: string;
  /** What its client is charged; as much as it costs when empty. */
  readonly invoice_amount: string;
  /** Empty for none. */
  readonly project_id: string;
  readonly notes: string;
}

export const BLANK_ROW: SplitRow = { expense: '', invoice_amount: '', project_id: '', notes: '' };

/** What can't be read counts nothing. */
const dollars = (typed: string) => (findMoneyError(typed) ? 0 : (readAmount(typed) ?? 0));

/** What the parts come to, beside the expense itself. */
export function sumSplit(rows: readonly SplitRow[], whole: number) {
  const costs = rows.map((row) => dollars(row.expense));
  const sum = addAmounts(costs);
  const drift = whole > 0 ? roundToCents(Math.abs(sum - whole)) : 0;
  return { sum, drift, isFar: whole > 0 && drift / whole > 0.01, count: costs.filter((cost) => cost > 0).length };
}

/** What is sent of them: those that cost something. */
export function toSplits(rows: readonly SplitRow[], projects: readonly Project[]): ExpenseSplit[] {
  return rows
    .filter((row) => dollars(row.expense) > 0)
    .map(({ expense, invoice_amount, project_id, notes }) => {
      const client_id = projects.find(({ id }) => id === project_id)?.client_id;
      return {
        expense: dollars(expense),
        ...(dollars(invoice_amount) > 0 && { invoice_amount: dollars(invoice_amount) }),
        ...(project_id && { project_id }),
        ...(client_id && { client_id }),
        ...(notes.trim() && { notes: notes.trim() }),
      };
    });
}
