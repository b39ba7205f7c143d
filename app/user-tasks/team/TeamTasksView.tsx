import { useMemo } from 'react';
import { PagedTasks } from '#components/tasks/browse/PagedTasks.tsx';
import { useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import { searchTasks } from '#core/services/taskLists.ts';
import { StandupBoard } from '../board/StandupBoard.tsx';
import { TEAM } from './useTeamsTasks.ts';

const NONE: readonly never[] = [];

/** The open tasks of the team. */
export function TeamTasksView() {
  const pages = useTaskPages({
    list: TEAM,
    send: (page, signal) =>
      searchTasks('', 'manage', 'priority', 'asc', [], page, [], '', 'active', true, [], signal, 'all'),
  });
  const tasks = useMemo(() => pages.tasks.filter(({ parent_task_id }) => !parent_task_id), [pages.tasks]);
  return <PagedTasks pages={pages}>{() => <StandupBoard tasks={tasks} selectedProjectIds={NONE} />}</PagedTasks>;
}
