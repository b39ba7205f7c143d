/*
 * Lets the person choose the owner of a task held as taskData. useColleague turns the id in
 * taskData.owner into the person to draw, and a pick goes back through setTaskData as a change of
 * the owner alone.
 */
import { AddPersonAvatar } from '../../people/AddPersonAvatar.tsx';
import { useColleague } from '../../people/useColleague.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { OwnerPicker } from '../people/OwnerPicker.tsx';
import type { Assignable } from '../people/useAssignable.ts';
import type { EditedTask } from './SavedField.tsx';

interface TaskOwnerProps extends Pick<EditedTask, 'taskData' | 'setTaskData'> {
  readonly people: Assignable;
}

/** The owner of a task that is still being written. One that exists has its owner in its header. */
export function TaskOwner({ taskData, setTaskData, people }: TaskOwnerProps) {
  // Where no colleague is found for the id, the prompt to choose an owner stands in the avatar's
  // place.
  const owner = useColleague(taskData.owner);
  return (
    <div className="flex items-center gap-3">
      <span className="text-14 font-medium">Owner</span>
      <OwnerPicker {...people} owner={taskData.owner} onPick={(id) => setTaskData({ owner: id })}>
        {owner ? <UserAvatar user={owner} showLastActive /> : <AddPersonAvatar label="Choose an owner" />}
      </OwnerPicker>
    </div>
  );
}
