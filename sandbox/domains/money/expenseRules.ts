import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import { attachedProject } from './attachedProject.ts';
import { changeExpense } from './changeExpense.ts';
import type { ExpenseRow, ExpenseRuleRow } from './expenseRecords.ts';
import { expensesIn } from './expensesIn.ts';
import { ALWAYS } from './moneyPeriod.ts';

type Classification = Pick<ExpenseRow, 'kind' | 'project_id' | 'client_id'>;
type Known = Pick<Records, 'projects' | 'clients'>;

/** How an expense or a rule is classified. A project or client that was deleted since classifies nothing. */
export function classificationOf(row: Classification, { projects, clients }: Known): Classification | undefined {
  const { kind } = row;
  const project_id = attachedProject(row, { projects });
  const payer = clientOfExpense(row, projects);
  const client_id = clients.find(({ id }) => id === payer)?.id ?? null;
  return kind || project_id || client_id ? { kind, project_id, client_id } : undefined;
}

/** An expense as the rule of its vendor classifies it, where nobody has done that. For all that is imported. */
export function classified(row: ExpenseRow, records: Known & Pick<Records, 'expenseRules'>): ExpenseRow {
  if (classificationOf(row, records)) return row;
  const isIts = ({ company_id, vendor }: ExpenseRuleRow) => company_id === row.company_id && vendor === row.vendor;
  const rule = records.expenseRules.find(isIts);
  const classification = rule && classificationOf(rule, records);
  return classification ? { ...row, ...classification } : row;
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
  for (const [before, after] of changed) changeExpense(before, after, records);
  return changed.length;
}
