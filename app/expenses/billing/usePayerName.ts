import { useClient } from '#components/clients/useClient.ts';
import { useProject } from '#components/projects/useProject.ts';
import type { Expense } from '#core/records/expense.ts';
import { useClientOfExpense } from '../useClientOfExpense.ts';

/** Who gets the invoices for an expense, where the page knows. */
export function usePayerName(expense: Expense): string | undefined {
  const project = useProject(expense.project_id);
  const client = useClientOfExpense(expense);
  const payer = useClient(client?.billable_client_id);
  return (payer ?? client)?.name ?? project?.client_name ?? undefined;
}
