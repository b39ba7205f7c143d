import type { Records } from '../../records.ts';
import type { ExpenseRow, RecurringRow } from '../money/expenseRecords.ts';
import { chargedMonths } from './chargedMonths.ts';

/** The recurring items that pay expenses back or charge for what these bought, by the expense. They do so alone. */
export function chargingItems(records: Records): ReadonlyMap<ExpenseRow['id'] | null, RecurringRow> {
  // Also when it has ended with its project: nobody expects the whole rest at once then.
  const active = records.recurringItems.filter((row) => row.is_active && !row.is_deleted);
  // What a deleted one has charged for was paid with it.
  const ended = records.recurringItems.filter((row) => row.is_deleted && chargedMonths(row.id, records).length > 0);
  return new Map([
    ...ended.map((row) => [row.linked_expense_id, row] as const),
    ...active.flatMap((row) => [[row.amortizes_expense_id, row] as const, [row.linked_expense_id, row] as const]),
  ]);
}
