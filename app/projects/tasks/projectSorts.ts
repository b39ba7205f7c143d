import type { TaskSortKey } from '#core/tasks/taskSorts.ts';

/** In the order of the menu. */
export const PROJECT_SORTS = [
  'sort-priority',
  'sort-user-asc',
  'sort-user-desc',
  'sort-newest',
  'sort-oldest',
  'most-complete',
  'least-complete',
  'most-recently-updated',
  'sort-due-date',
] as const satisfies readonly TaskSortKey[];

/** An address may name any other. */
export const isProjectSort = (sort: string): sort is (typeof PROJECT_SORTS)[number] =>
  (PROJECT_SORTS as readonly string[]).includes(sort);
