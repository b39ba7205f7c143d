import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { Expense } from '#core/records/expense.ts';
import { type Call, found, Refusal } from '../../call.ts';
import type { Records } from '../../records.ts';
import { attachedProject } from './attachedProject.ts';
import { billedAmount, billingOfExpense, chargeOf } from './billingOfExpense.ts';
import type { ExpenseRow } from './expenseRecords.ts';

/** An expense as answers carry it. Only an invoice bills it: what waits for one is still to be billed. */
export function expenseRecord(row: ExpenseRow, records: Records): Expense {
  const { company_id: _company, invoice_amount: _charge, ...fields } = row;
  const { billed, waiting, unclaimed } = billingOfExpense(row, records);
  const remaining_amount = addAmounts([unclaimed, ...waiting.map(chargeOf)]);
  const project_id = attachedProject(row, records);
  return {
    ...fields,
    project_id,
    // Pages can't ask a deleted project for its client, who goes on paying.
    client_id: project_id ? row.client_id : clientOfExpense(row, records.projects),
    category_name: records.expenseCategories.find(({ id }) => id === row.category_id)?.name ?? null,
    is_invoiced: billed.length > 0,
    amortized_amount: addAmounts(billed.map(billedAmount)),
    remaining_amount,
    fully_amortized: billed.length > 0 && remaining_amount === 0,
  };
}

/** One of the company's own. One that was split is no longer changed or billed itself. */
export function companyExpense(id: unknown, { records, me }: Pick<Call, 'records' | 'me'>): ExpenseRow {
  const row = found(
    records.expenses.find((one) => one.id === Number(id) && one.company_id === me.company_id),
    'Expense',
  );
  if (!records.expenses.some(({ parent_expense_id }) => parent_expense_id === row.id)) return row;
  throw new Refusal(409, 'This expense was split meanwhile. Go on with its parts.');
}

/** An item pays back what was spent on its own project, or on none. */
export const mayPayBack = ({ project_id }: ExpenseRow, itemProject: string | null) =>
  !project_id || project_id === itemProject;
