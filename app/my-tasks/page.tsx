import './planner/planner.css';
import './planner/planner-pool.css';
import { useMemo } from 'react';
import { useLocation } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { AllTasks } from './all/AllTasks.tsx';
import { FeedView } from './feed/FeedView.tsx';
import { PlannerView } from './planner/PlannerView.tsx';
import { useMyTasks } from './useMyTasks.ts';

const TABS = [
  { view: 'board', label: 'Planner' },
  { view: 'all', label: 'All Tasks' },
] as const;

/** A person's own work: planned on days, as a list to go through, and whole. */
export default function MyTasksPage() {
  const { search } = useLocation();
  const query = useMemo(() => new URLSearchParams(search), [search]);
  const view = query.get('view') || 'board';
  const projectIds = useMemo(() => query.getAll('project_ids'), [query]);
  const pages = useMyTasks(view, projectIds);
  const shared = { pages, projectIds };
  return (
    <main className="tlm-main @container">
      <h1 className="sr-only">My Tasks</h1>
      <div role="tablist" className="tlm-tabs">
        {TABS.map((tab) => (
          <button
            key={tab.view}
            type="button"
            role="tab"
            aria-selected={tab.view === view}
            onClick={() => replaceQuery((now) => now.set('view', tab.view))}
          >
            {tab.label}
          </button>
        ))}
      </div>
      {view === 'all' && <AllTasks {...shared} />}
      {(view === 'feed' || view === 'today') && <FeedView {...shared} isWorklist={view === 'today'} />}
      {(view === 'board' || view === 'todayfocus') && (
        <PlannerView {...shared} layout="board" pinnedToday={view === 'todayfocus'} />
      )}
      {view === 'planner' && <PlannerView {...shared} layout="planner" />}
    </main>
  );
}
