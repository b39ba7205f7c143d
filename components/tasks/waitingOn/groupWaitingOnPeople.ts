import type { Id } from '#core/lib/sameId.ts';
import { uniqueById } from '../../people/uniqueById.ts';

interface Person {
  readonly id: Id;
  /** Members of a project may be named by it. */
  readonly company_user_id?: Id | null;
}

/** Everybody that a task can wait for, once: the closer they are to it, the further up. */
export function groupWaitingOnPeople<Member extends Person>(
  taskUsers: readonly Member[],
  projectUsers: readonly Member[],
  companyUsers: readonly Member[],
): Readonly<Record<string, readonly Member[]>> {
  const listed = new Set<string>();
  const groups = { 'On this task': taskUsers, 'In this project': projectUsers, 'Everyone else': companyUsers };
  const named = Object.entries(groups).map(([title, people]) => {
    const members = people.map((person) => ({ ...person, id: person.company_user_id ?? person.id }));
    const rest = uniqueById(members).filter(({ id }) => id && !listed.has(String(id)));
    for (const { id } of rest) listed.add(String(id));
    return [title, rest] as const;
  });
  return Object.fromEntries(named.filter(([, people]) => people.length > 0));
}
