import { PagedTasks } from '#components/tasks/browse/PagedTasks.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import type { MyTasksViewProps } from '../useMyTasks.ts';

interface FeedViewProps extends MyTasksViewProps {
  /** Only what is for today, by priority. */
  readonly isWorklist: boolean;
}

/** Tasks that want attention, to be gone through by key. */
export function FeedView({ pages, isWorklist }: FeedViewProps) {
  return <PagedTasks pages={pages}>{(tasks) => <TaskList tasks={tasks} todayView={isWorklist} />}</PagedTasks>;
}
