/*
 * Shows the unassigned tasks a person can pick up, or a short note where the feature is switched
 * off. Sort, search and project filter live in the address and the scope comes from a hook of its
 * own; both go into `useOffers`, which yields the pages. The toolbar never changes the list
 * directly: it changes the address or the scope, and the next render derives the request from
 * them. What has been loaded is grouped here if the sort asks for it, then handed to the list.
 */
import { Pin } from 'lucide-react';
import { useMemo, useState } from 'react';
import { CompanySettingsLink } from '#components/people/CompanySettingsLink.tsx';
import { ColumnHeads } from '#components/tasks/browse/ColumnHeads.tsx';
import { groupTasks, projectTitleAmong } from '#components/tasks/browse/groupTasks.ts';
import { PagedTasks } from '#components/tasks/browse/PagedTasks.tsx';
import { ProjectFilter, ProjectFilterButton } from '#components/tasks/browse/ProjectFilter.tsx';
import { SortSelect } from '#components/tasks/browse/SortSelect.tsx';
import { TaskSearch } from '#components/tasks/browse/TaskSearch.tsx';
import { useIsOutdated } from '#components/tasks/browse/useIsOutdated.ts';
import { useTaskListAddress } from '#components/tasks/browse/useTaskListAddress.ts';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { WideRows } from '#components/tasks/list/WideRows.tsx';
import { useIsFeatureOff } from '#core/company/useIsFeatureOff.ts';
import { comparePriority } from '#core/lib/taskOrder.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { TaskSortKey } from '#core/tasks/taskSorts.ts';
import { FilterBar } from '#ui/browse/FilterBar.tsx';
import { StickyToolbar } from '#ui/browse/StickyToolbar.tsx';
import { OpenClaims } from './OpenClaims.tsx';
import { ScopeSwitch } from './ScopeSwitch.tsx';
import { JOB_BOARD_KEYS, useOffers } from './useOffers.ts';
import { useScope } from './useScope.ts';

/**
 * `satisfies` has the compiler check each key against TaskSortKey, while `as const` keeps the
 * literal values. The default sort in JOB_BOARD_KEYS has to stay among them, or the menu would
 * lack the sort the board opens with.
 */
const SORTS = [
  'sort-priority',
  'sort-newest',
  'sort-oldest',
  'sort-project',
  'sort-due-date',
] as const satisfies readonly TaskSortKey[];

const EMPTY = (
  <>
    <Pin className="tlm-i" />
    <strong>No tasks available</strong>
    <p className="max-w-120">
      There are no unassigned open tasks in your projects right now. Check back later or ask your team lead about
      upcoming work.
    </p>
  </>
);

/** Tasks that are offered to the team, unless the company has switched that off. */
export default function JobBoardPage() {
  // The board is a component of its own so that its hooks, and with them the loading of offers,
  // run only where the feature is on. Written into this component after the early return, they
  // would be called conditionally, which React forbids.
  if (!useIsFeatureOff('job-board')) return <JobBoard />;
  return (
    <main className="tlm-main">
      <h1 className="text-20 font-semibold">Job Board</h1>
      <p className="text-ink-3">
        The Job Board isn&apos;t switched on for this company. An admin can enable it under <CompanySettingsLink />.
      </p>
    </main>
  );
}

/** Whoever has time takes one. */
function JobBoard() {
  const { address, search, change } = useTaskListAddress(JOB_BOARD_KEYS);
  const { sort, project_ids } = address;
  // `scope` is undefined until it is clear which offers the person may list, so the switch below
  // needs both a choice and a scope before it appears.
  const { scope, hasChoice, choose } = useScope();
  // Held here because the button and the filter panel are siblings: one flips it, the other opens
  // by it.
  const [isFilterOpen, setIsFilterOpen] = useState(false);

  const pages = useOffers(address, scope, search.isTyping);
  // Undefined while the loaded order still fits, a reload once it doesn't. The column heads and
  // the search get the same value, so both offer it at the same time.
  const resort = useIsOutdated(pages, sort, '') ? () => void pages.reload() : undefined;
  const projects = useSelect('projects', (all) => all);
  // Its length serves as a count only once all pages are in. With 50 of 120 offers loaded, the
  // heading shows 120 from `pages.total`; with all of them loaded and one taken since, it shows
  // 119.
  const { tasks } = pages;
  /** What was taken off the board since the answer is no longer among them. */
  const available = pages.isComplete ? tasks.length : pages.total;
  // Grouping covers all tasks loaded so far, not each page by itself, so a later page can add to a
  // project that is already on screen. Under the other sorts the tasks keep the order in which
  // `useOffers` gives them.
  const listed = useMemo(
    () => (sort === 'sort-project' ? groupTasks(tasks, projectTitleAmong(projects), comparePriority) : tasks),
    [tasks, sort, projects],
  );

  return (
    <main className="tlm-main @container">
      <header className="mb-3 flex flex-wrap items-center gap-x-3 gap-y-1">
        <Pin className="tlm-i tlm-i-20 text-ink-3" />
        <div className="min-w-0 flex-1">
          <h1 className="text-20 font-semibold">Job Board</h1>
          <p className="text-ink-3">Pick up unassigned tasks from your projects</p>
        </div>
        <OpenClaims />
      </header>
      <StickyToolbar>
        <FilterBar>
          <ProjectFilterButton
            chosen={project_ids}
            isOpen={isFilterOpen}
            onToggle={() => setIsFilterOpen(!isFilterOpen)}
          />
          {hasChoice && scope && <ScopeSwitch scope={scope} onChange={choose} />}
          <SortSelect sort={sort} offered={SORTS} onSort={(chosen) => change({ sort: chosen })} />
          <TaskSearch search={search} onResort={resort} />
        </FilterBar>
        <ProjectFilter
          chosen={project_ids}
          isOpen={isFilterOpen}
          onChange={(chosen) => change({ project_ids: chosen })}
        />
      </StickyToolbar>
      <WideRows>
        <ColumnHeads sort={sort} showProject isJobBoard onSort={(chosen) => change({ sort: chosen })} onResort={resort}>
          {pages.data && !pages.isRefreshing && <span>({available} available)</span>}
        </ColumnHeads>
        <PagedTasks pages={pages} empty={EMPTY} failureText="Couldn't load the job board.">
          {() => <TaskList isJobBoard tasks={listed} sortType={sort as TaskSortKey} />}
        </PagedTasks>
      </WideRows>
    </main>
  );
}
