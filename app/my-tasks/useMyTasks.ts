import { type TaskPages, useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import type { Project } from '#core/records/project.ts';
import { searchTasks } from '#core/services/taskLists.ts';

/** What every view of the page gets. */
export interface MyTasksViewProps {
  /** The person's open tasks, as far as they are loaded. Lay `useEditedTasks` over them before sorting them into groups. */
  readonly pages: TaskPages;
  /** Those that the page is narrowed to; empty for all. */
  readonly projectIds: readonly Project['id'][];
}

/** More than anybody has. */
const ALL = 5000;

export function useMyTasks(view: string, projectIds: readonly Project['id'][]): TaskPages {
  return useTaskPages({
    list: 'my tasks',
    filters: JSON.stringify([view, projectIds]),
    send: (page, signal) =>
      searchTasks(
        '',
        'my_tasks',
        'activity',
        'desc',
        [],
        page,
        [],
        '',
        'active',
        true,
        projectIds,
        signal,
        'mine',
        ALL,
      ),
  });
}
