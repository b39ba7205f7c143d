/*
 * Lets one owner be chosen in the member picker. People have to pass the right to own a task
 * before they are offered, and a pick closes the picker and goes out through onPick; nothing is
 * saved here.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Task } from '#core/records/task.ts';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import type { Assignable } from './useAssignable.ts';
import { useTaskRights } from './useTaskRights.ts';

interface OwnerPickerProps extends Assignable {
  readonly owner: Task['owner'];
  readonly onPick: (id: CompanyUser['id']) => void;
  /** What stands in the button. */
  readonly children: ReactNode;
}

/** Chooses who answers for a task. */
export function OwnerPicker({ owner, assignableUsers, isGrouped, onPick, children }: OwnerPickerProps) {
  const [isOpen, setIsOpen] = useState(false);
  const { mayOwn } = useTaskRights();
  // Only a plain array is filtered; any other shape, such as grouped people, reaches the picker as
  // it came.
  const owners = useMemo(
    () =>
      Array.isArray(assignableUsers)
        ? (assignableUsers as readonly CompanyUser[]).filter(mayOwn) // guests see a plain list
        : assignableUsers,
    [assignableUsers, mayOwn],
  );
  return (
    <MemberPicker
      users={owners}
      isGroup={isGrouped}
      multiSelect={false}
      checked={owner}
      visible={isOpen}
      setVisible={setIsOpen}
      onSelectItem={({ id }) => {
        setIsOpen(false);
        // Picking the present owner again changes nothing, so the parent is not told.
        if (!sameId(id, owner)) onPick(id);
      }}
      renderTrigger={() => children}
    />
  );
}
