import type { Records } from '../../records.ts';
import type { ExpenseRow } from './expenseRecords.ts';

/** The project that an expense counts towards: none once that was deleted. */
export const attachedProject = (
  { project_id }: Pick<ExpenseRow, 'project_id'>,
  { projects }: Pick<Records, 'projects'>,
): string | null => (projects.some(({ id, deleted_at }) => id === project_id && !deleted_at) ? project_id : null);
