import { PagedTasks } from '#components/tasks/browse/PagedTasks.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import type { MyTasksViewProps } from '../useMyTasks.ts';

interface FeedViewProps extends MyTasksViewProps {
  /** Only what is for today, by priority. */
  readonly isWorklist?: boolean;
  /** `pages` has the tasks on which somebody waits for the person. */
  readonly isWaitingOnMe?: boolean;
  /** Only what the person has saved for later. */
  readonly isLaterOnly?: boolean;
}

/** Tasks that want attention, to be gone through by key. */
export function FeedView({ pages, isWorklist = false }: FeedViewProps) {
  return <PagedTasks pages={pages}>{(tasks) => <TaskList tasks={tasks} todayView={isWorklist} />}</PagedTasks>;
}
