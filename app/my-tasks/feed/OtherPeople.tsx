import { Avatar } from '#components/people/Avatar.tsx';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { assignedAmong, peopleOn } from '#components/tasks/people/taskPeople.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

const SHOWN = 2;

/** Who else works on a task. */
export function OtherPeople({ taskId }: { readonly taskId: Task['id'] }) {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const assigned = useSelect('taskUsers', (rows) => assignedAmong(peopleOn(taskId, rows)));
  const people = useSelect('company_users', (users) =>
    assigned.length === 0 ? [] : users.filter(({ id }) => id !== me && assigned.includes(id)),
  );
  if (people.length === 0) return null;
  const more = people.length - SHOWN;
  return (
    <span className="tlm-avatars avatar-sm">
      {people.slice(0, SHOWN).map((person) => (
        <UserAvatar key={person.id} user={person} size="sm" title={person.name} />
      ))}
      {more > 0 && (
        <HoverTooltip text={`+${more} more`} className="inline-flex">
          <Avatar className="is-more" name={`+${more}`} reducted={false} size="sm" showTooltip={false} />
        </HoverTooltip>
      )}
    </span>
  );
}
