import type { CompanyUser } from '#core/records/person.ts';
import type { TaskMember, TaskUser } from '#core/records/task.ts';
import type { TaskDetails } from '#core/services/tasks.ts';

/** Who is on a task by now. Since its details came, people may have been put on it and taken off. */
export function membersNow(
  { task_users, project_members, linked_company_users }: TaskDetails,
  present: readonly TaskUser[],
  colleagues: readonly CompanyUser[],
): readonly TaskMember[] {
  return present.flatMap((row) => {
    const isSame = (one: TaskUser) => one.company_user_id === row.company_user_id && one.role === row.role;
    const known = task_users?.find(isSame);
    if (known) return known;
    const people = [...(project_members ?? []), ...(linked_company_users ?? []), ...colleagues];
    const user = people.find(({ id }) => id === row.company_user_id);
    return user ? { ...row, user, notify_messages: true } : [];
  });
}
