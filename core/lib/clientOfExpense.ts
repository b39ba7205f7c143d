import type { Expense } from '../records/expense.ts';
import type { Project } from '../records/project.ts';
import { sameId } from './sameId.ts';

/** Whose an expense is, and who pays for it: the client of its project, else its own. None for overhead. */
export const clientOfExpense = (
  { project_id, client_id }: Pick<Expense, 'project_id' | 'client_id'>,
  projects: readonly Pick<Project, 'id' | 'client_id'>[],
): Project['client_id'] => projects.find(({ id }) => sameId(id, project_id))?.client_id ?? client_id;
