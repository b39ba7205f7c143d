/*
 * Renders the task area of one project: a sticky toolbar with tag tabs, filters and bulk actions,
 * then column heads with a search field, and the rows. The applied filters come from the parent
 * and change only through onFilter; useTaskView adds what is local to this view, and
 * useProjectTasks turns both into loaded rows. A defined done switches the area to finished tasks:
 * sorting is disabled, a heading takes the place of the row for adding, and the list counts as
 * whole.
 */
import { useState } from 'react';
import { ColumnHeads } from '#components/tasks/browse/ColumnHeads.tsx';
import { PagedTasks } from '#components/tasks/browse/PagedTasks.tsx';
import { useWrittenApart } from '#components/tasks/browse/useWrittenApart.ts';
import type { OfferedContract } from '#components/tasks/bulk/BulkEditBar.tsx';
import { BulkSelectionBar } from '#components/tasks/bulk/BulkSelectionBar.tsx';
import { useBulkSelection } from '#components/tasks/bulk/useBulkSelection.ts';
import { useShownNewTasks } from '#components/tasks/create/leftOutTasks.ts';
import { QuickAddTaskRow } from '#components/tasks/create/QuickAddTaskRow.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { WideRows } from '#components/tasks/list/WideRows.tsx';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { fitsFilters } from '#core/tasks/fitsFilters.ts';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';
import { StickyToolbar } from '#ui/browse/StickyToolbar.tsx';
import { SearchField } from '#ui/forms/SearchField.tsx';
import { ProjectTagTabs } from '../tags/ProjectTagTabs.tsx';
import { DoneHeading } from './DoneHeading.tsx';
import { FilterPanel } from './FilterPanel.tsx';
import { ProjectTaskList } from './ProjectTaskList.tsx';
import { TaskToolbar } from './TaskToolbar.tsx';
import { useProjectTasks } from './useProjectTasks.ts';
import { useTaskView } from './useTaskView.ts';

interface ProjectTasksProps {
  readonly projectId: Project['id'];
  /** How often the project in view was chosen again, which leads back to its open tasks. */
  readonly timesAgain?: number;
  readonly filters: TaskFilters;
  /**
   * Gets only what changes. Calls that go through view.filter carry the search text as well, so
   * text that is typed but not yet applied goes along with the change.
   */
  readonly onFilter: (changes: Partial<TaskFilters>) => void;
  /** Those that tasks of the project can be put on. */
  readonly contracts: readonly OfferedContract[];
  /** Opens the dialog for a new task. */
  readonly onAddTask: () => void;
  /** Called when the project could not be loaded: it may be gone. */
  readonly onFailure?: () => void;
}

/** The tasks of the chosen project. They and the project itself come with one request. */
export function ProjectTasks({
  projectId,
  timesAgain = 0,
  filters,
  onFilter,
  contracts,
  onAddTask,
  onFailure,
}: ProjectTasksProps) {
  // Changes with the project and with each repeated choice of it, as from "p1 0" to "p1 1".
  // useTaskView leaves the finished tasks when this differs from the visit they were opened in, so
  // choosing the same project again is enough to get back to the open ones.
  const visit = `${projectId} ${timesAgain}`;
  const view = useTaskView(visit, filters, onFilter);
  // done is a status value or undefined, not a boolean. search holds the text being typed, while
  // filters.search is the text already applied.
  const { search, filter, done } = view;
  // rows holds top-level tasks only, while pages.tasks has their sub-tasks too. The counts below
  // go by rows, the bulk actions get pages.tasks.
  const { pages, rows, isOutdated } = useProjectTasks(projectId, filters, view, onFailure);
  // After a switch the store can still hold the previous project, so the tag tabs stay in their
  // loading state until the ids agree.
  const isInStore = useSelect('selectedProject', (project) => sameId(project?.id, projectId));
  const [isFilterOpen, setIsFilterOpen] = useState(false);
  // Filters that are applied here hide finished tasks, which the store still holds.
  const selection = useBulkSelection(done ? `${visit} ${JSON.stringify(filters)}` : visit);

  // Holds only for a task of this project that fits the applied filters while open tasks are in
  // view. view.isAll outranks filters.status, just as in useProjectTasks, and the two must stay in
  // step.
  useShownNewTasks(
    (task, around) =>
      !done &&
      sameId(task.project_id, projectId) &&
      fitsFilters(task, around, {
        search: filters.search,
        status: view.isAll ? 'all' : filters.status,
        tag: filters.tag,
        people: filters.user ? [filters.user] : [],
      }),
  );

  // The two parts are drawn by separate lists, but both take selection.rows, so one selection
  // spans them.
  const { written, others } = useWrittenApart(rows);
  // Undefined while the rows are in order, so the filter panel and the column heads get a handler
  // only when there is something to sort again.
  const resort = isOutdated ? () => void pages.reload() : undefined;

  // With 20 rows of a total of 45 and more to load, the bulk bar is told of 25 unloaded ones.
  // Should the rows outnumber the total, as 21 to 20, Math.max makes the count read 21 of 21.
  return (
    <section>
      <h2 className="sr-only">Tasks</h2>
      <StickyToolbar>
        <TaskToolbar
          view={view}
          filters={filters}
          isFilterOpen={isFilterOpen}
          onFilterToggle={() => setIsFilterOpen(!isFilterOpen)}
          isSelecting={selection.isSelecting}
          onSelectingToggle={selection.toggle}
          onAddTask={onAddTask}
        >
          <ProjectTagTabs
            projectId={projectId}
            activeTag={filters.tag}
            setActiveTag={(tag) => filter({ tag: String(tag) })}
            loading={!isInStore}
          />
        </TaskToolbar>
        {isFilterOpen && <FilterPanel view={view} filters={filters} onResort={resort} />}
        <BulkSelectionBar
          selection={selection}
          tasks={pages.tasks}
          unloaded={pages.more && pages.total - rows.length}
          isProjectsPage
          contracts={contracts}
        />
      </StickyToolbar>
      <WideRows>
        <ColumnHeads
          sort={filters.sort}
          disabled={done !== undefined}
          onSort={(sort) => filter({ sort })}
          onResort={resort}
        >
          {pages.data && (
            <span>
              (Showing {rows.length} of {Math.max(rows.length, pages.total)})
            </span>
          )}
          <SearchField
            className="ml-1 w-37.5"
            fieldClassName="h-6 rounded-chip! py-1!"
            label="Search"
            placeholder="Search..."
            text={search.text}
            onChange={search.setText}
            onEnter={search.searchNow}
          />
        </ColumnHeads>
        {done ? (
          <DoneHeading choices={view.doneChoices} status={done} onChoose={view.setDoneStatus} />
        ) : (
          <QuickAddTaskRow activeTag={filters.tag} defaultProjectId={projectId} />
        )}
        {written.length > 0 && <TaskList {...selection.rows} tasks={written} isOfOneProject />}
        <PagedTasks pages={pages} isWhole={done !== undefined}>
          {() => (
            <ProjectTaskList
              projectId={projectId}
              tasks={others}
              sort={filters.sort}
              isDone={done !== undefined}
              selecting={selection.rows}
              reload={pages.reload}
            />
          )}
        </PagedTasks>
      </WideRows>
    </section>
  );
}
