/*
 * Lists a person's tasks with tools to search, sort, limit, add and bulk edit them. Loaded pages
 * pass through several steps: the limits that apply only in the browser, a local sort while the
 * new order is on its way, and a split into `written` and `others`. The first group stands on top;
 * the rest follows as one flat list when sorted by activity, otherwise in sections that fold.
 * Address, limits and folds come from the page's state, which the toolbar changes.
 */
import { useMemo, useRef } from 'react';
import { ColumnHeads } from '#components/tasks/browse/ColumnHeads.tsx';
import { PagedTasks } from '#components/tasks/browse/PagedTasks.tsx';
import { TaskSections } from '#components/tasks/browse/TaskSections.tsx';
import { useIsOutdated } from '#components/tasks/browse/useIsOutdated.ts';
import { useTaskSections } from '#components/tasks/browse/useTaskSections.ts';
import { useWrittenApart } from '#components/tasks/browse/useWrittenApart.ts';
import { BulkSelectionBar } from '#components/tasks/bulk/BulkSelectionBar.tsx';
import { useBulkSelection } from '#components/tasks/bulk/useBulkSelection.ts';
import { QuickAddTaskRow } from '#components/tasks/create/QuickAddTaskRow.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { WideRows } from '#components/tasks/list/WideRows.tsx';
import { counted } from '#core/lib/counted.ts';
import { SORT_ACTIVITY, sortTasks } from '#core/tasks/taskSorts.ts';
import { StickyToolbar } from '#ui/browse/StickyToolbar.tsx';
import type { MyTasksViewProps } from '../useMyTasks.ts';
import type { MyTasksPageState } from '../useMyTasksPage.ts';
import { AllTasksToolbar } from './AllTasksToolbar.tsx';
import { useListedTasks } from './useListedTasks.ts';
import { useRecentlyMoved } from './useRecentlyMoved.ts';

interface AllTasksProps extends MyTasksViewProps {
  readonly page: MyTasksPageState;
}

/** All that somebody works on, as a list to search, sort and change. */
export function AllTasks({ pages, projectIds, page }: AllTasksProps) {
  const { address, change, folds, limits } = page;
  const { sort, status } = address;
  // One selection for the whole view: its `rows` go to the list on top, the flat list and the
  // sections alike, so a bulk edit can span them.
  const selection = useBulkSelection();

  // Narrows only what has been loaded, so `pages.total` in the heading can be higher than the
  // number of rows in view.
  const listed = useListedTasks(pages.tasks, projectIds, limits);
  // `isFormer` marks tasks that still come from the request before. They are sorted here until the
  // answer arrives, and after that the server's order stands.
  const { isRefreshing, isFormer } = pages;
  /** In the new order at once, as far as that can be told here. */
  const tasks = useMemo(() => (isFormer ? sortTasks(listed, sort) : listed), [listed, isFormer, sort]);
  const { written, others } = useWrittenApart(tasks);
  // The counts describe the pages as the server knows them. With "Ready to work" on, all but
  // `hold` are withheld below, as they would include tasks the limit has hidden.
  const { sectionOf, counts } = useTaskSections(pages);
  /** The server doesn't know which tasks can be picked up. */
  const shownCounts = useMemo(
    () => (limits.isReadyToWork ? { hold: counts.hold } : counts),
    [counts, limits.isReadyToWork],
  );
  // Wraps both groups, so that `useRecentlyMoved` is given the element that holds all the rows.
  const list = useRef<HTMLDivElement>(null);
  const isByActivity = sort === SORT_ACTIVITY;
  const movedIds = useRecentlyMoved(list, isByActivity);
  /** Further pages would show nothing. */
  const isAllFolded = !isByActivity && others.length > 0 && Object.values(folds.folded).every(Boolean);
  // Goes to the toolbar and the column heads, as phones have no heads to show it in.
  const resort = useIsOutdated(pages, sort, status) ? () => void pages.reload() : undefined;

  // The bulk bar gets all loaded tasks, not just those the limits leave, and the number still to
  // load: 120 in total with 50 loaded makes 70. The quick-add row presets a project only when
  // exactly one is filtered, since with several there is no telling which is meant. The paged list
  // gets the narrowed tasks in place of the loaded ones, and no `more` while all sections are
  // folded.
  return (
    <section>
      <h2 className="sr-only">All Tasks</h2>
      <StickyToolbar>
        <AllTasksToolbar
          page={page}
          isSelecting={selection.isSelecting}
          onSelectingToggle={selection.toggle}
          onResort={resort}
        />
        <BulkSelectionBar
          selection={selection}
          tasks={pages.tasks}
          unloaded={pages.more && pages.total - pages.tasks.length}
          isProjectsPage={false}
        />
      </StickyToolbar>
      <WideRows>
        <ColumnHeads
          sort={sort}
          showProject
          showActivity
          onSort={(chosen) => change({ sort: chosen })}
          onResort={resort}
        >
          {pages.data && !isRefreshing && <span>({counted(pages.total, 'task')})</span>}
        </ColumnHeads>
        <QuickAddTaskRow
          showProjectSelector
          isForMe
          defaultProjectId={projectIds.length === 1 ? projectIds[0] : undefined}
          onTaskCreated={() => void pages.reload()}
        />
        <div ref={list}>
          {written.length > 0 && <TaskList {...selection.rows} tasks={written} />}
          <PagedTasks pages={{ ...pages, data: pages.data && tasks, more: isAllFolded ? undefined : pages.more }}>
            {() =>
              others.length > 0 &&
              (isByActivity ? (
                <TaskList {...selection.rows} tasks={others} recentlyMovedIds={movedIds} />
              ) : (
                <TaskSections
                  {...folds}
                  tasks={others}
                  sort={sort}
                  sectionOf={sectionOf}
                  counts={shownCounts}
                  selecting={selection.rows}
                />
              ))
            }
          </PagedTasks>
        </div>
      </WideRows>
    </section>
  );
}
