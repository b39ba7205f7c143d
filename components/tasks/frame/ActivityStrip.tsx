/*
 * Draws the open task's activity as a sparkline. The task and its logs become points, and the
 * points with the status history and the status lists become coloured bands.
 */
import { useMemo } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { activityBands } from '../activity/activityBands.ts';
import { activityPoints } from '../activity/activityPoints.ts';
import { ActivitySparkline } from '../activity/ActivitySparkline.tsx';
import { useOpenTask } from '../open/openTask.ts';

/** When the open task was worked on, above its chat. */
export function ActivityStrip() {
  const { details, statusHistory } = useOpenTask();
  const statuses = useSelect('statusLists', (rows) => rows);
  // Until the details are there, the line has no points. The memo also keeps the array the same
  // between renders, which the bands below depend on.
  const points = useMemo(() => (details ? activityPoints(details.task, details.logs) : []), [details]);
  // The first band gives the background its colour; without bands a fixed green is used.
  const bands = useMemo(() => activityBands(points, statusHistory, statuses), [points, statusHistory, statuses]);
  return (
    <div className="flex h-10 flex-none items-center gap-2.5 border-b border-line px-4 text-11 text-ink-3">
      Activity
      <div className="min-w-0 flex-1">
        <ActivitySparkline
          data={points}
          bands={bands}
          bgColor={bands[0]?.color ?? '#22c55e'}
          height={24}
          showTooltip={false}
        />
      </div>
    </div>
  );
}
