import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { ExpenseRow } from './expenseRecords.ts';
import type { MoneyPeriod } from './moneyPeriod.ts';

/** The company's expenses of a period. One that was split counts by its parts. */
export function expensesIn(
  period: Pick<MoneyPeriod, 'hasDay'>,
  { records, me }: { readonly records: Pick<Records, 'expenses'>; readonly me: Pick<Call['me'], 'company_id'> },
): ExpenseRow[] {
  const split = new Set(records.expenses.map((row) => row.parent_expense_id));
  return records.expenses.filter(
    (row) => row.company_id === me.company_id && !split.has(row.id) && period.hasDay(row.report_at.slice(0, 10)),
  );
}
