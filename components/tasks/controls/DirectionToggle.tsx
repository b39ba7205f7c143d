import { Compass } from 'lucide-react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useChangeTask } from '../changes/useChangeTask.ts';

interface DirectionToggleProps {
  readonly task: Pick<Task, 'id' | 'title' | 'owner' | 'needs_direction' | 'deleted_at'>;
}

/** Marks a task whose approach is unclear, for those who can decide on it. */
export function DirectionToggle({ task }: DirectionToggleProps) {
  const changeTask = useChangeTask();
  const mayDecide = useSelect('userData', (me) => isOwner(me) || sameId(me?.companyUser.id, task.owner));
  if (!mayDecide || task.deleted_at) return null;
  return (
    <IconButton
      Icon={Compass}
      label={
        task.needs_direction
          ? 'Clear needs-direction flag'
          : 'Flag as needs direction (important, but approach unclear)'
      }
      subject={task.title}
      aria-pressed={task.needs_direction}
      onClick={() => void changeTask(task.id, { needs_direction: !task.needs_direction })}
    />
  );
}
