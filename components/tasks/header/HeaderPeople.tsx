/*
 * Shows the owner and the assignees of the open task side by side, each with a picker. Both take
 * the people on offer from useHeaderPeople. A new owner is saved as a field of the task; assignees
 * are added through assign and taken off through removeAssigned.
 */
import { useRef, useState } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { AddPersonAvatar } from '../../people/AddPersonAvatar.tsx';
import { AvatarGroup } from '../../people/AvatarGroup.tsx';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import { useColleague } from '../../people/useColleague.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { useOpenTask } from '../open/openTask.ts';
import { OwnerPicker } from '../people/OwnerPicker.tsx';
import { useHeaderPeople } from './useHeaderPeople.ts';

/** Who owns the open task, and who works on it. */
export function HeaderPeople() {
  return (
    <div className="flex flex-none items-center gap-2.5">
      <Owner />
      <i aria-hidden className="h-6 w-px flex-none bg-line" />
      <Assignees />
    </div>
  );
}

function Owner() {
  const { taskData, handleAutoUpdateTask } = useOpenTask();
  const { assignableUsers, isGrouped } = useHeaderPeople();
  const member = useColleague(taskData.owner);
  // The colleague's record comes first, and the data that came with the task stands in when there
  // is none. That data counts only while an owner is set, so a task without one shows "Set owner".
  const owner = member ?? (taskData.owner ? taskData.owner_data : undefined);
  return (
    <OwnerPicker
      assignableUsers={assignableUsers}
      isGrouped={isGrouped}
      owner={taskData.owner}
      onPick={(id) => void handleAutoUpdateTask('owner', id)}
    >
      {owner ? (
        <span className="relative inline-flex">
          <UserAvatar user={owner} title={`Owner: ${owner.name}`} />
          <i aria-hidden className="absolute top-full left-1/2 mt-1 h-px w-4 -translate-x-1/2 bg-field" />
        </span>
      ) : (
        <HoverTooltip text="Set owner" className="inline-flex">
          <AddPersonAvatar label="Set owner" />
        </HoverTooltip>
      )}
    </OwnerPicker>
  );
}

function Assignees() {
  const { assigned, removeAssigned } = useOpenTask();
  const { assignableUsers, isGrouped, isOutsider, assign } = useHeaderPeople();
  const [isOpen, setIsOpen] = useState(false);
  const box = useRef<HTMLDivElement>(null);
  // Avatars are for active colleagues alone. Someone assigned but no longer active has no avatar,
  // yet remains in assigned, which the picker gets as checked.
  const people = useSelect('company_users', (users) =>
    users.filter(({ id, status }) => status === 'active' && assigned.includes(id)),
  );
  return (
    <div ref={box} className="flex items-center gap-2">
      {people.length > 0 && (
        <AvatarGroup
          users={people}
          reduce={false}
          removeOnClick
          onItemClick={(id) => {
            // The avatar pressed is about to unmount, so the focus goes to the first element in
            // the box that opens a popup. One must be there, as the result is used without a
            // check.
            box.current!.querySelector<HTMLElement>('[aria-haspopup]')!.focus(); // this one goes
            return removeAssigned(id);
          }}
        />
      )}
      <MemberPicker
        users={assignableUsers}
        isGroup={isGrouped}
        checked={assigned}
        visible={isOpen}
        setVisible={setIsOpen}
        onSelectItem={(person) => {
          // A pick works as a switch: whoever is already assigned is taken off, and the picker
          // stays open for the next one.
          if (assigned.includes(person.id)) return void removeAssigned(person.id);
          // The list closes before assign runs, so that it isn't in the way of that question.
          if (isOutsider(person.id)) setIsOpen(false); // a question follows
          void assign(person);
        }}
        renderTrigger={() => <AddPersonAvatar label="Assign people" />}
      />
    </div>
  );
}
