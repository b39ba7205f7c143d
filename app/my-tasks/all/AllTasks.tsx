import { PagedTasks } from '#components/tasks/browse/PagedTasks.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import type { MyTasksViewProps } from '../useMyTasks.ts';

/** All that somebody works on, as a list to search, sort and change. */
export function AllTasks({ pages }: MyTasksViewProps) {
  return <PagedTasks pages={pages}>{(tasks) => <TaskList tasks={tasks} />}</PagedTasks>;
}
