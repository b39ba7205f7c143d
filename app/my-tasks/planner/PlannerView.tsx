import { usePlanner } from '#components/planning/usePlanner.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import type { MyTasksViewProps } from '../useMyTasks.ts';

interface PlannerViewProps extends MyTasksViewProps {
  /** "board" has days and what is not on them yet; "planner" is today's hours beside what wants attention. */
  readonly layout: 'board' | 'planner';
  /** Today alone, without what leads to other days. */
  readonly pinnedToday?: boolean;
}

/** The person's days, and what they mean to do on them. */
export function PlannerView(_props: PlannerViewProps) {
  const planner = usePlanner();
  return (
    <Loaded request={planner} skeleton={<div className="tlm-skeleton h-75" />}>
      {({ plan }) => <p>{Object.keys(plan).length} days</p>}
    </Loaded>
  );
}
