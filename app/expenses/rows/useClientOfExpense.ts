import { useClient } from '#components/clients/useClient.ts';
import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import type { Client } from '#core/records/client.ts';
import type { Expense } from '#core/records/expense.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Whose an expense is, where the page knows. */
export const useClientOfExpense = (expense: Pick<Expense, 'project_id' | 'client_id'>): Client | undefined =>
  useClient(useSelect('projects', (projects) => clientOfExpense(expense, projects)));
