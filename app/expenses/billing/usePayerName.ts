import { useClient } from '#components/clients/useClient.ts';
import { useProject } from '#components/projects/useProject.ts';
import type { Expense } from '#core/records/expense.ts';

/** Who gets the invoices for an expense, where the page knows. */
export function usePayerName({ client_id, project_id }: Expense): string | undefined {
  const project = useProject(project_id);
  const client = useClient(client_id ?? project?.client_id);
  const payer = useClient(client?.billable_client_id);
  return (payer ?? client)?.name ?? project?.client_name ?? undefined;
}
