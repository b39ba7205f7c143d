import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { TaskRow, TaskUserRow } from './taskRecords.ts';

/**
 * Who works on a task: those who are assigned, else its owner. Whoever has left the company stays on it, but doesn't count.
 * Where nobody else of the team is on it, somebody stands in: guests and vendors alone would leave it lying.
 */
export function workersOn(
  task: TaskRow,
  records: Records,
  people: readonly TaskUserRow[] = records.taskUsers.filter((row) => row.task_id === task.id),
): readonly number[] {
  if (!people.some((row) => hasLeft(row.company_user_id, records))) return assignedAmong(people);
  const team = teamOf(task.owner_company_id, records).map(({ id }) => id);
  const present = people.filter((row) => team.includes(row.company_user_id));
  const standIn = present.length === 0 && standInFor(task, records);
  return standIn ? [standIn] : assignedAmong(present);
}

function assignedAmong(people: readonly TaskUserRow[]): readonly number[] {
  const assigned = people.filter(({ role }) => role === 'assigned');
  return (assigned.length > 0 ? assigned : people).map((row) => row.company_user_id);
}

/** Who looks after a task that nobody of the team has: its project's default task owner, else the primary owner. */
export function standInFor(
  { project_id, owner_company_id }: Pick<TaskRow, 'project_id' | 'owner_company_id'>,
  records: Records,
): number | null {
  const team = teamOf(owner_company_id, records);
  const project = records.projects.find(({ id }) => id === project_id);
  const company = records.companies.find(({ id }) => id === owner_company_id);
  const standIn =
    team.find(({ id }) => id === project?.default_task_owner) ??
    team.find(({ id }) => id === company?.primary_owner_id) ??
    team.find(({ user_role }) => user_role === 'admin');
  return standIn?.id ?? null;
}

export const hasLeft = (companyUserId: number, { companyUsers }: Pick<Records, 'companyUsers'>): boolean =>
  companyUsers.find(({ id }) => id === companyUserId)?.status !== 'active';

/** Whoever works in a company and signs in there. */
const teamOf = (companyId: number, { companyUsers }: Records): readonly CompanyUserRow[] =>
  companyUsers.filter(
    ({ company_id, status, user_role }) =>
      company_id === companyId && status === 'active' && (user_role === 'admin' || user_role === 'user'),
  );
