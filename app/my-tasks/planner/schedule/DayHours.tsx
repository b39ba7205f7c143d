/*
 * Connects the hour schedule of one day to the planner: blocks come from `useDayBlocks`, and edits
 * go back through `changeBlock`. It keeps its own `date` beside the wanted one, so that a change
 * of day can wait until an open block is closed.
 */
import { useState } from 'react';
import { usePlannerActions, usePlannerState } from '../state/PlannerState.ts';
import { CalendarLink } from './CalendarLink.tsx';
import { PlannerSchedule } from './PlannerSchedule.tsx';
import { useDayBlocks } from './useDayBlocks.ts';

/** The hours of a planned day, beside what stands on it. */
export function DayHours({ date: wanted }: { readonly date: string }) {
  const [isWriting, setIsWriting] = useState(false);
  const [date, setDate] = useState(wanted);
  // Setting state during render makes React start over before anything of the old day is shown.
  // Once the two dates agree the condition is false, so this does not loop.
  if (date !== wanted && !isWriting) setDate(wanted); // who writes on a block at midnight goes on writing
  const { planner, isLoadingPlan, isCalendarConnected } = usePlannerState();
  const { changeBlock } = usePlannerActions();
  // Uses the held date, not the wanted one, so that the blocks and the schedule below belong to
  // the same day.
  const blocks = useDayBlocks(date);
  if (isLoadingPlan) return <p className="plan-hours text-12 text-ink-3">Loading…</p>;
  return (
    <div className={`plan-hours ${planner ? '' : 'is-off'}`}>
      {isCalendarConnected === false && (
        <p className="mb-2 text-12 text-ink-3">
          <CalendarLink>Connect Google Calendar</CalendarLink> to overlay your events.
        </p>
      )}
      <PlannerSchedule
        date={date}
        initialBlocks={blocks}
        onPersist={(day, _blocks, edit) => void changeBlock(day, edit)}
        onWriting={setIsWriting}
        hideHeader
      />
    </div>
  );
}
