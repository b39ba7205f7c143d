import { useState } from 'react';
import type { CompanyUser } from '#core/records/person.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { AddPersonAvatar } from '../../people/AddPersonAvatar.tsx';
import { AvatarGroup } from '../../people/AvatarGroup.tsx';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import type { Assignable } from '../people/useAssignable.ts';

interface NewTaskPeopleProps extends Assignable {
  /** Company user ids. */
  readonly assigned: readonly number[];
  readonly onChange: (assigned: readonly number[]) => void;
  /** Whether somebody who was chosen can be put on the task; the list closes if not. */
  readonly mayAdd?: (person: Pick<CompanyUser, 'id' | 'name'>) => boolean;
}

/** Who is to work on a task that is being written. */
export function NewTaskPeople({
  assignableUsers,
  isGrouped,
  assigned,
  onChange,
  mayAdd = () => true,
}: NewTaskPeopleProps) {
  const [isOpen, setIsOpen] = useState(false);
  const companyUsers = useSelect('company_users', (users) => users);
  const remove = (id: number) => onChange(assigned.filter((one) => one !== id));
  return (
    <>
      <MemberPicker
        users={assignableUsers}
        isGroup={isGrouped}
        checked={assigned}
        visible={isOpen}
        setVisible={setIsOpen}
        renderTrigger={() => <AddPersonAvatar label="Add member" />}
        onSelectItem={(person) => {
          if (assigned.includes(person.id)) remove(person.id);
          else if (mayAdd(person)) onChange([...assigned, person.id]);
          else setIsOpen(false);
        }}
      />
      {assigned.length > 0 && (
        <AvatarGroup
          users={companyUsers.filter(({ id }) => assigned.includes(id))}
          size="sm"
          removeOnClick
          onItemClick={remove}
        />
      )}
    </>
  );
}
