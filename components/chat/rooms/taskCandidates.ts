import { isGuest } from '#components/people/isGuest.ts';
import { uniqueById } from '#components/people/uniqueById.ts';
import type { TaskMember } from '#core/records/task.ts';
import type { ChatPerson } from '../chatRoom.ts';

/** Those on a task, with what they are there. */
export const taskMembers = (members: readonly TaskMember[]): readonly ChatPerson[] =>
  members.map(({ user, role, notify_messages }) => ({ ...user, task_role: role, notify_messages }));

interface TaskCandidates {
  readonly members: readonly ChatPerson[];
  readonly projectMembers: readonly ChatPerson[];
  readonly linkedPeople: readonly ChatPerson[];
  readonly colleagues: readonly ChatPerson[];
}

/** Whom a message in a task's chat can mention, each once; the nearer they are to the task, the sooner they are offered. */
export function taskCandidates({
  members,
  projectMembers,
  linkedPeople,
  colleagues,
}: TaskCandidates): readonly ChatPerson[] {
  const ranked = (people: readonly ChatPerson[], rankOf: (person: ChatPerson) => number) =>
    people.map((person) => ({ ...person, _mentionRank: rankOf(person) }));
  return uniqueById([
    ...ranked(members, () => 0),
    ...ranked(projectMembers, () => 1),
    ...ranked(linkedPeople, () => 2),
    ...ranked(
      colleagues.filter(({ status }) => status === 'active'),
      (person) => (isGuest(person) ? 5 : person.user_role === 'admin' ? 3 : 4),
    ),
  ]);
}
