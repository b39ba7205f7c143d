/*
 * Draws the view named in the address beneath the tabs and the project filter. Tabs and filter
 * hold no choice of their own: they call `change`, and the page follows the address that
 * `useMyTasksPage` then gives back. `useMyTasks` loads the tasks for that address once for the
 * page, and the views and the stuck button share the result. Whether the filter is open is the one
 * thing kept here.
 */
import { useState } from 'react';
import { ProjectFilter, ProjectFilterButton } from '#components/tasks/browse/ProjectFilter.tsx';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { PageTabs } from '#ui/PageTabs.tsx';
import { AllTasks } from './all/AllTasks.tsx';
import { FeedView } from './feed/FeedView.tsx';
import { FilteredFeed } from './feed/FilteredFeed.tsx';
import { PlannerView } from './planner/PlannerView.tsx';
import { StuckButton } from './stuck/StuckButton.tsx';
import { useMyTasks } from './useMyTasks.ts';
import { useMyTasksPage } from './useMyTasksPage.ts';

/**
 * Fewer than the views there are: 'planner', 'feed', 'today' and 'todayfocus' are reached by
 * address, with no tab marked, and their panel is then labelled 'My Tasks'.
 */
const TABS = [
  { tab: 'board', label: 'Planner' },
  { tab: 'all', label: 'All Tasks' },
] as const;
/**
 * One id for both tabs, since they take turns in the same panel.
 */
const PANEL = 'my-tasks-view';

/**
 * Outside the components, so that the loader is the same function on each render.
 */
const nextWorkDay = () => loadOnDemand(() => import('#components/tasks/nextWorkDay/NextWorkDayModal.tsx'));

/** A person's own work: planned on days, as a list to go through, and whole. */
export default function MyTasksPage() {
  const page = useMyTasksPage();
  const { address, change, search } = page;
  const { view, project_ids: projectIds } = address;
  const [isFilterOpen, setIsFilterOpen] = useState(false);
  const pages = useMyTasks(address, search.isTyping);
  const shared = { pages, projectIds };
  return (
    <main className="tlm-main @container">
      <h1 className="sr-only">My Tasks</h1>
      <div className="flex items-center border-b border-line">
        <PageTabs
          label="My Tasks"
          className="-mb-px flex-1 border-0"
          tabs={TABS}
          shown={view}
          onChoose={(chosen) => change({ view: chosen })}
          panelOf={() => PANEL}
        />
        <ProjectFilterButton
          chosen={projectIds}
          isOpen={isFilterOpen}
          onToggle={() => setIsFilterOpen(!isFilterOpen)}
        />
        <StuckButton pages={pages} />
      </div>
      <ProjectFilter chosen={projectIds} isOpen={isFilterOpen} onChange={(project_ids) => change({ project_ids })} />
      <div role="tabpanel" id={PANEL} aria-label={TABS.find(({ tab }) => tab === view)?.label ?? 'My Tasks'}>
        {view === 'all' && <AllTasks {...shared} page={page} />}
        {view === 'feed' && <FilteredFeed {...shared} />}
        {view === 'today' && <FeedView {...shared} isWorklist />}
        {(view === 'board' || view === 'todayfocus') && (
          <PlannerView {...shared} layout="board" pinnedToday={view === 'todayfocus'} />
        )}
        {view === 'planner' && <PlannerView {...shared} layout="planner" />}
      </div>
      <NextWorkDay />
    </main>
  );
}

/** Asks for the next work day of a task that was taken off today's plan. */
function NextWorkDay() {
  // The id in the store is what opens the dialog. Whoever sets it asks the question, and closing
  // must clear it, or the dialog would stay open.
  const { state, setItem } = useAppContext();
  const { selectedTaskUserId: taskUserId } = state;
  const onClose = () => setItem('selectedTaskUserId', undefined);
  return <DialogOnDemand load={nextWorkDay} props={{ isOpen: taskUserId !== undefined, onClose, taskUserId }} />;
}
