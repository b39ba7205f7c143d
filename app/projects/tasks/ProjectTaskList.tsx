import { memo, useMemo } from 'react';
import { ageInWords, compareDue, groupTasks, newsAge } from '#components/tasks/browse/groupTasks.ts';
import { SortableTaskList } from '#components/tasks/browse/SortableTaskList.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import type { useTaskSelection } from '#components/tasks/list/useTaskSelection.ts';
import { comparePriority } from '#core/lib/taskOrder.ts';
import type { Project } from '#core/records/project.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useBacklog } from './useBacklog.ts';

interface ProjectTaskListProps {
  readonly projectId: Project['id'];
  /** Those of the first level. Keep the same list while nothing changes. */
  readonly tasks: readonly ListedTask[];
  readonly sort: string;
  readonly isDone: boolean;
  /** Given while tasks are being selected. */
  readonly selecting: ReturnType<typeof useTaskSelection>['rows'] | undefined;
  readonly reload: () => Promise<void>;
}

/** In groups by age, as a backlog that is put in order by hand, or as the server has them. */
export const ProjectTaskList = memo(function ProjectTaskList({
  projectId,
  tasks,
  sort,
  isDone,
  selecting,
  reload,
}: ProjectTaskListProps) {
  const groups = useMemo(() => {
    if (isDone) return groupTasks(tasks, (task) => ageInWords(task.updated_at || task.created_at), comparePriority);
    if (sort === 'sort-oldest') return groupTasks(tasks, (task) => ageInWords(task.created_at), comparePriority);
    if (sort === 'sort-newest') return groupTasks(tasks, (task) => newsAge(task.created_at), compareDue);
    return undefined;
  }, [tasks, sort, isDone]);
  const { backlog, move } = useBacklog(projectId, tasks, reload);
  if (tasks.length === 0) return null;
  if (groups) return <TaskList {...selecting} tasks={groups} isOfOneProject />;
  const isBacklog = sort === 'sort-priority' && !selecting;
  return (
    <SortableTaskList
      {...selecting}
      tasks={isBacklog ? backlog : tasks}
      onReorder={isBacklog ? move : undefined}
      isOfOneProject
    />
  );
});
