import { useState } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { AvatarGroup } from '../../people/AvatarGroup.tsx';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import { useAssignableUsers } from '../../people/useAssignableUsers.ts';

interface NewTaskPeopleProps {
  /** Company user ids. */
  readonly assigned: readonly number[];
  readonly onChange: (assigned: readonly number[]) => void;
}

/** Who is to work on a task that is being written. */
export function NewTaskPeople({ assigned, onChange }: NewTaskPeopleProps) {
  const [isOpen, setIsOpen] = useState(false);
  const companyUsers = useSelect('company_users', (users) => users);
  const projectUsers = useSelect('projectUsers', (users) => users);
  const userData = useSelect('userData', (data) => data);
  const { assignableUsers, isGrouped } = useAssignableUsers({ companyUsers, projectUsers, userData, assigned });
  const toggle = (id: number) =>
    onChange(assigned.includes(id) ? assigned.filter((one) => one !== id) : [...assigned, id]);
  return (
    <>
      <MemberPicker
        users={assignableUsers}
        isGroup={isGrouped}
        checked={assigned}
        visible={isOpen}
        setVisible={setIsOpen}
        onSelectItem={({ id }) => toggle(id)}
      />
      <AvatarGroup
        users={companyUsers.filter(({ id }) => assigned.includes(id))}
        size="sm"
        removeOnClick
        onItemClick={toggle}
      />
    </>
  );
}
