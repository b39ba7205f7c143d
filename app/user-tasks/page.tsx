import { CircleAlert, Radar, Users, Workflow } from 'lucide-react';
import { useState } from 'react';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { PageTabs } from '#ui/PageTabs.tsx';
import { NeedsNoticingPanel } from './noticing/NeedsNoticingPanel.tsx';
import { PipelineView } from './pipeline/PipelineView.tsx';
import { readStandupTab, type StandupTab, writeStandupTab } from './standupTab.ts';
import { firstTasks } from './team/firstTasks.ts';
import { TeamTasksView } from './team/TeamTasksView.tsx';
import { firstWeek } from './week/weekAnswers.ts';
import { WeeklySummary } from './week/WeeklySummary.tsx';

export const ready = Promise.all([firstTasks, firstWeek]);

const TABS = {
  team: { label: 'Team', Icon: Users, View: TeamTasksView, tone: '[--tone:var(--tlm-primary-ink)]' },
  noticing: {
    label: 'Needs noticing',
    Icon: Radar,
    View: NeedsNoticingPanel,
    tone: '[--tone:var(--tlm-warning-ink)]',
  },
  pipeline: { label: 'Pipeline', Icon: Workflow, View: PipelineView, tone: '[--tone:#0f766e] dark:[--tone:#4fd1c1]' },
} as const satisfies Record<StandupTab, object>;

const PANEL = 'standup-panel';

/** What an owner runs the daily standup from. */
export default function StandupPage() {
  const [tab, setTab] = useState(readStandupTab);
  const { View } = TABS[tab];
  const choose = (key: StandupTab) => {
    writeStandupTab(key);
    setTab(key);
  };
  return (
    <main className="tlm-main @container">
      <h1 className="sr-only">Standup</h1>
      <WeeklySummary />
      <PageTabs
        label="Standup"
        className="mb-3"
        tabs={(Object.keys(TABS) as StandupTab[]).map((key) => ({
          tab: key,
          label: TABS[key].label,
          Icon: TABS[key].Icon,
          className: `aria-selected:text-(--tone) aria-selected:shadow-[inset_0_-2px_0_var(--tone)] ${TABS[key].tone}`,
        }))}
        shown={tab}
        onChoose={choose}
        panelOf={() => PANEL}
      />
      <div role="tabpanel" id={PANEL} aria-label={TABS[tab].label}>
        <ErrorBoundary
          key={tab}
          label={`user-tasks:${tab}`}
          fallback={({ reset }) => <StandupErrorPanel reset={reset} />}
        >
          <View />
        </ErrorBoundary>
      </div>
    </main>
  );
}

function StandupErrorPanel({ reset }: { readonly reset: () => void }) {
  return (
    <div role="alert" className="tlm-empty">
      <CircleAlert className="tlm-i" />
      <strong>Something went wrong loading your tasks</strong>
      <span>The error has been reported. A fix ships in the next app update.</span>
      <button type="button" className="tlm-btn btn-secondary" onClick={reset}>
        Try again
      </button>
    </div>
  );
}
