/*
 * Shows a task's status control and, if asked to, who changed it last and how long ago. The age is
 * a component of its own, so the clock hook runs only where an age is shown.
 */
import { now, readInstant } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { useMinute } from '#ui/hooks/useMinute.ts';
import { useColleague } from '../../people/useColleague.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { TaskStatus } from './TaskStatus.tsx';

interface StatusColumnProps {
  readonly task: Task;
  /** The list holds tasks of many projects: none of them limits the workflow. */
  readonly isOfManyProjects: boolean;
  /** Says who changed the status last, and how long ago. */
  readonly showsChange: boolean;
}

export function StatusColumn({ task, isOfManyProjects, showsChange }: StatusColumnProps) {
  const changer = useColleague(task.changed_status_by);
  // A status that was never changed is as old as its task. There may be no known changer then, and
  // the age stands without an avatar.
  const since = task.changed_status_at || task.created_at;
  return (
    <div data-own-clicks="" className="task-status">
      <TaskStatus task={task} isOfManyProjects={isOfManyProjects} />
      {showsChange && !task.deleted_at && since && (
        <p className="mt-1 flex items-center gap-[5px] text-11 text-ink-3 max-md:mt-0">
          {changer && <UserAvatar user={changer} size="xs" />}
          <Age since={since} />
        </p>
      )}
    </div>
  );
}

/**
 * The hook's result isn't used; it is called so that the age keeps up with the clock. Passing true
 * leaves the suffix out of the relative time, which is why "ago" is written here.
 */
function Age({ since }: { readonly since: string }) {
  useMinute();
  return <span className="truncate">{readInstant(since)?.from(now(), true)} ago</span>;
}
