import { ChevronRight } from 'lucide-react';
import { memo } from 'react';
import { useIsGuest } from '#components/people/useIsGuest.ts';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { TaskFiles } from '#components/tasks/files/TaskFiles.tsx';
import { TaskAssignees } from '#components/tasks/people/TaskAssignees.tsx';
import { DescriptionTile } from '#components/tasks/row/DescriptionTile.tsx';
import { PlanStar } from '#components/tasks/star/PlanStar.tsx';
import { TaskTimerButton } from '#components/timers/start/TaskTimerButton.tsx';
import type { FoundTask } from '#core/records/task.ts';
import { useTracksTime } from '#core/timers/useTracksTime.ts';
import { TaskTitle } from './TaskTitle.tsx';

interface SearchResultTaskRowProps {
  readonly task: FoundTask;
  readonly showsPeople: boolean;
}

/** A task that was found: opened, planned, timed and assigned from here. */
export const SearchResultTaskRow = memo(function SearchResultTaskRow({ task, showsPeople }: SearchResultTaskRowProps) {
  const isGuest = useIsGuest();
  const tracksTime = useTracksTime();
  const project = useProject(task.project?.id);
  return (
    <li className="flex items-center">
      <div className="w-8 flex-none">{!isGuest && <PlanStar task={task} />}</div>
      <div className="tlm-row relative min-w-0 flex-1 gap-4 bg-canvas has-[[data-task-title]:focus-visible]:border-primary-ink dark:bg-surface">
        {task.is_unseen && (
          <span className="absolute -top-1 right-2 rounded-chip bg-danger px-1 text-10 font-semibold text-white">
            NEW
          </span>
        )}
        {task.child_task_id && (
          <span
            role="img"
            aria-label="Has sub-tasks"
            className="absolute -left-2 grid size-4 place-items-center rounded-full bg-surface text-ink-2 ring-1 ring-fill-strong"
          >
            <ChevronRight className="tlm-i tlm-i-12" />
          </span>
        )}
        {tracksTime && <TaskTimerButton task={task} />}
        <div className="min-w-[50px] text-right max-sm:hidden">
          {project ? (
            <ProjectBadge project={project} separator=" — " />
          ) : (
            <span className="text-10 font-semibold">--</span>
          )}
        </div>
        <TaskTitle task={task} />
        <span className="empty:hidden max-sm:hidden">
          <TaskFiles task={task} project={project} />
        </span>
        <span className="empty:hidden max-sm:hidden">
          <DescriptionTile task={task} />
        </span>
        {showsPeople && (
          <TaskAssignees task={task} project={project && { id: project.id, name: project.name, users: task.users }} />
        )}
      </div>
    </li>
  );
});
