/*
 * Shows the people on a task as small avatars, with a count for those who don't fit. The ids come
 * from `taskUsers` and the people from `company_users`, while the owner is looked up apart so as
 * to stand first.
 */
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useColleague } from '../../people/useColleague.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { assignedAmong, peopleOn } from '../people/taskPeople.ts';

const SHOWN = 5;

/** Who works on a task, its owner first, where there is no room to change it. */
export function TaskFaces({ task }: { readonly task: Pick<Task, 'id' | 'owner'> }) {
  const assigned = useSelect('taskUsers', (rows) => assignedAmong(peopleOn(task.id, rows)));
  const owner = useColleague(task.owner);
  // The owner is left out here because they are put in front below; twice in the list they would
  // also give two avatars the same key.
  const others = useSelect('company_users', (users) =>
    users.filter(({ id, status }) => status === 'active' && id !== owner?.id && assigned.includes(id)),
  );
  // An owner and six others make seven: five avatars, then "+2".
  const people = owner ? [owner, ...others] : others;
  if (people.length === 0) return null;
  return (
    <span className="flex items-center gap-0.5">
      {people.slice(0, SHOWN).map((person) => (
        <UserAvatar
          key={person.id}
          user={person}
          size="xs"
          title={person === owner ? `${person.name} (owner)` : person.name}
        />
      ))}
      {people.length > SHOWN && <span className="text-11 text-ink-3">+{people.length - SHOWN}</span>}
    </span>
  );
}
