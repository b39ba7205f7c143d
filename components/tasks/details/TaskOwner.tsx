import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { AddPersonAvatar } from '../../people/AddPersonAvatar.tsx';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import { useColleague } from '../../people/useColleague.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import type { TaskPeople } from '../people/useTaskPeople.ts';
import { chooseField } from './chooseField.ts';
import type { EditedTask } from './SavedField.tsx';

interface TaskOwnerProps extends Omit<EditedTask, 'saved'> {
  readonly people: TaskPeople;
}

export function TaskOwner({ people, ...edited }: TaskOwnerProps) {
  const { taskData } = edited;
  const [isOpen, setIsOpen] = useState(false);
  const owner = useColleague(taskData.owner);
  return (
    <div className="flex items-center gap-3">
      <span className="text-14 font-medium">Owner</span>
      <MemberPicker
        users={people.assignableUsers}
        isGroup={people.isGrouped}
        multiSelect={false}
        checked={taskData.owner}
        visible={isOpen}
        setVisible={setIsOpen}
        onSelectItem={({ id }) => {
          setIsOpen(false);
          if (!sameId(id, taskData.owner)) chooseField(edited, 'owner', id);
        }}
        renderTrigger={() =>
          owner ? <UserAvatar user={owner} showLastActive /> : <AddPersonAvatar label="Choose an owner" />
        }
      />
    </div>
  );
}
