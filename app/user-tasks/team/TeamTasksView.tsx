/*
 * Puts the team's page together: toolbar, filters, bulk actions, a row for adding a task, and the
 * tasks themselves. The address and mode from useTeamView decide what useTeamPages loads; the
 * loaded tasks pass through useEditedTasks and are then narrowed to top-level ones in the chosen
 * projects. useWrittenApart splits the result in two: `written` is drawn right below the add row,
 * and `others` goes to the sections or the board.
 */
import { useMemo, useState } from 'react';
import { ColumnHeads } from '#components/tasks/browse/ColumnHeads.tsx';
import { PagedTasks } from '#components/tasks/browse/PagedTasks.tsx';
import { TaskSections } from '#components/tasks/browse/TaskSections.tsx';
import { useIsOutdated } from '#components/tasks/browse/useIsOutdated.ts';
import { useTaskSections } from '#components/tasks/browse/useTaskSections.ts';
import { useWrittenApart } from '#components/tasks/browse/useWrittenApart.ts';
import { BulkSelectionBar } from '#components/tasks/bulk/BulkSelectionBar.tsx';
import { useBulkSelection } from '#components/tasks/bulk/useBulkSelection.ts';
import { useShownNewTasks } from '#components/tasks/create/leftOutTasks.ts';
import { QuickAddTaskRow } from '#components/tasks/create/QuickAddTaskRow.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { WideRows } from '#components/tasks/list/WideRows.tsx';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { fitsFilters } from '#core/tasks/fitsFilters.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { StickyToolbar } from '#ui/browse/StickyToolbar.tsx';
import { OnDemand } from '#ui/loading/onDemand.tsx';
import { isInTab } from './teamAddress.ts';
import { TeamFilters } from './TeamFilters.tsx';
import { TeamToolbar } from './TeamToolbar.tsx';
import { useTeamPages } from './useTeamPages.ts';
import { useTeamView } from './useTeamView.ts';

/**
 * The import sits inside the function, so the board's module is not loaded along with this one.
 * Being declared out here, the function is also the same on each render.
 */
const board = () => loadOnDemand(() => import('../board/StandupBoard.tsx'));

/** What the team works on, person by person, as a list or a board. */
export function TeamTasksView() {
  const view = useTeamView();
  const { address, change, search, folds, mode } = view;
  const { sort, status, project_ids: projectIds, user_ids: userIds } = address;
  const pages = useTeamPages(address, mode, search.isTyping);
  const edited = useEditedTasks(pages.tasks);
  // Works on the edited tasks rather than the loaded ones, so an edited project or parent counts
  // here. With no project chosen, tasks of any project pass.
  const tasks = useMemo(
    () =>
      edited.filter(
        ({ parent_task_id, project_id }) =>
          !parent_task_id && (projectIds.length === 0 || projectIds.includes(project_id ?? '')),
      ),
    [edited, projectIds],
  );
  // A new task has to belong to the open tab and also fit the filters. On the Today tab none does,
  // because isInTab answers false there whatever the task.
  useShownNewTasks((task, around) => {
    const filters = {
      search: address.search,
      status,
      projectIds,
      people: userIds,
      clientStatus: address.client_status,
    };
    return isInTab(task, address.tab) && fitsFilters(task, around, filters);
  });
  const { written, others } = useWrittenApart(tasks);
  const placed = useTaskSections(pages);
  // Local state, so whether the filters are open is not part of the address, unlike their values.
  const [isFilterOpen, setIsFilterOpen] = useState(false);
  // The key changes with the tab or the people: "Due" with people 3 and 7 gives "Due 3,7". Sort,
  // status and search leave it as it is.
  const selection = useBulkSelection(`${address.tab} ${userIds.join()}`);
  // Undefined while the order is up to date, which tells both the column heads and the filters
  // that there is nothing to sort again.
  const resort = useIsOutdated(pages, sort, status) ? () => void pages.reload() : undefined;

  // Decides between the board and the column heads with their sections. The row for adding a task
  // and the `written` tasks are drawn in both modes.
  const isBoard = mode === 'board';
  /** Further pages would show nothing. */
  const isAllFolded = Object.values(folds.folded).every(Boolean);

  // In list mode PagedTasks gets a copy of `pages` whose data is the narrowed list, but only once
  // `pages.data` is set, so that a list still loading is not handed over as an empty one. The bulk
  // bar gets the loaded tasks as they came, and counts the rest of the total as unloaded while
  // there are more pages.
  return (
    <section>
      <h2 className="sr-only">Tasks</h2>
      <StickyToolbar>
        <TeamToolbar
          view={view}
          isFilterOpen={isFilterOpen}
          onFilterToggle={() => setIsFilterOpen(!isFilterOpen)}
          isSelecting={selection.isSelecting}
          onSelectingToggle={selection.toggle}
        />
        {isFilterOpen && <TeamFilters view={view} onResort={resort} />}
        <BulkSelectionBar
          selection={selection}
          tasks={pages.tasks}
          unloaded={pages.more && pages.total - pages.tasks.length}
          isProjectsPage={false}
        />
      </StickyToolbar>
      <WideRows>
        {!isBoard && (
          <ColumnHeads sort={sort} showProject onSort={(chosen) => change({ sort: chosen })} onResort={resort}>
            {pages.data && !pages.isRefreshing && (
              <span className="truncate font-normal">
                (Showing {tasks.length} of {pages.total}) [Page {pages.page}/{pages.answer?.last_page ?? 1}] [Total
                tasks: {pages.tasks.length}]
              </span>
            )}
          </ColumnHeads>
        )}
        <div className={isBoard ? 'my-2 md:-ml-8' : ''}>
          <QuickAddTaskRow
            showProjectSelector
            defaultProjectId={projectIds.length === 1 ? projectIds[0] : undefined}
            defaultAssigned={userIds}
            onTaskCreated={() => void pages.reload()}
          />
          {written.length > 0 && <TaskList {...selection.rows} tasks={written} />}
        </div>
        {!isBoard && (
          <PagedTasks pages={{ ...pages, data: pages.data && tasks, more: isAllFolded ? undefined : pages.more }}>
            {() =>
              others.length > 0 && (
                <TaskSections {...placed} {...folds} tasks={others} sort={sort} selecting={selection.rows} />
              )
            }
          </PagedTasks>
        )}
      </WideRows>
      {isBoard && (
        <PagedTasks pages={pages} empty={null}>
          {() => <OnDemand load={board} props={{ tasks: others, selectedProjectIds: projectIds }} />}
        </PagedTasks>
      )}
    </section>
  );
}
