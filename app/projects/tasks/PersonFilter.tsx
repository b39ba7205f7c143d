/*
 * Lets the user pick one person to filter by, or nobody. The choice lives with the owner as an id
 * in text form; this component remembers only whether the picker is open.
 */
import { useState } from 'react';
import { MemberPicker } from '#components/people/MemberPicker.tsx';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { useAssignable } from '#components/tasks/people/useAssignable.ts';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';

interface PersonFilterProps {
  /** A company user's id; empty for all. */
  readonly user: string;
  readonly onChange: (user: string) => void;
}

/** Shows the tasks of one person alone. */
export function PersonFilter({ user, onChange }: PersonFilterProps) {
  const [isOpen, setIsOpen] = useState(false);
  const members = useSelect('projectUsers', (users) => users);
  // Looked up among the whole company rather than the project's members, so someone who isn't a
  // member still shows by name. An id that isn't found reads "Unknown", and an empty one "All
  // Users".
  const person = useSelect('company_users', (users) => users.find(({ id }) => sameId(id, user)));
  const { assignableUsers, isGrouped } = useAssignable(members);
  return (
    <span className="flex-none">
      <MemberPicker
        users={assignableUsers}
        isGroup={isGrouped}
        checked={user}
        multiSelect={false}
        emptyLabel="All Users"
        visible={isOpen}
        setVisible={setIsOpen}
        onSelectItem={(chosen) => {
          setIsOpen(false);
          // Ids become text to fit `user`; choosing nobody gives the empty string, which ends the
          // filter.
          onChange(chosen ? String(chosen.id) : '');
        }}
        renderTrigger={() => (
          <span
            className={`tlm-form-input tlm-select input-sm flex! items-center gap-2 whitespace-nowrap ${user ? 'is-filtering' : ''}`}
          >
            {person && <UserAvatar user={person} size="xs" showTooltip={false} aria-hidden className="-my-1 -ml-1.5" />}
            {person?.name ?? (user ? 'Unknown' : 'All Users')}
          </span>
        )}
      />
    </span>
  );
}
