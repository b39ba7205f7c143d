import type { Task } from '#core/records/task.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { useTaskPeople } from '../people/useTaskPeople.ts';

const SHOWN = 5;

/** Who works on a task, its owner first, where there is no room to change it. */
export function TaskFaces({ task }: { readonly task: Pick<Task, 'id' | 'owner'> }) {
  const people = useTaskPeople(task);
  if (people.length === 0) return null;
  return (
    <span className="flex items-center gap-0.5">
      {people.slice(0, SHOWN).map((person) => (
        <UserAvatar
          key={person.id}
          user={person}
          size="xs"
          title={person.isOwner ? `${person.name} (owner)` : person.name}
        />
      ))}
      {people.length > SHOWN && <span className="text-11 text-ink-3">+{people.length - SHOWN}</span>}
    </span>
  );
}
