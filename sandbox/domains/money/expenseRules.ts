import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { ExpenseRow, ExpenseRuleRow } from './expenseRecords.ts';
import { expensesIn } from './expensesIn.ts';
import { ALWAYS } from './moneyPeriod.ts';

const isUnclassified = ({ kind, project_id, client_id }: ExpenseRow) => !kind && !project_id && !client_id;

/** An expense as the rule of its vendor classifies it, where nobody has done that. For all that is imported. */
export function classified(row: ExpenseRow, { expenseRules }: Pick<Records, 'expenseRules'>): ExpenseRow {
  const rule = expenseRules.find(({ company_id, vendor }) => company_id === row.company_id && vendor === row.vendor);
  if (!rule || !isUnclassified(row)) return row;
  const { kind, project_id, client_id } = rule;
  return { ...row, kind, project_id, client_id };
}

/** Replaces the vendor's rule, and classifies what has come from there already. Returns how many that were. */
export function saveRule(rule: Omit<ExpenseRuleRow, 'company_id'>, call: Pick<Call, 'records' | 'me'>): number {
  const { records, me } = call;
  const isFormer = (row: ExpenseRuleRow) => row.company_id === me.company_id && row.vendor === rule.vendor;
  const others = records.expenseRules.filter((row) => !isFormer(row));
  records.expenseRules = [...others, { ...rule, company_id: me.company_id }];
  const changed = expensesIn(ALWAYS, call)
    .map((row) => [row, classified(row, records)] as const)
    .filter(([before, after]) => before !== after);
  for (const [before, after] of changed) change(records.expenses, before, after);
  return changed.length;
}
