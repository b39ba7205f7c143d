/*
 * Lays out the board: a strip of days on top, then the pool of unplanned work beside either a lane
 * for each day or one day with its hours. Zoom, focus and the selected day come from the stored
 * preferences, and `openDay` changes them through `show`. When pinned to today, the board has no
 * day navigation and its strip opens no day.
 */
import { daysFrom, firstDayFor } from './dates.ts';
import { DayColumn } from './days/DayColumn.tsx';
import { DayNavigation } from './days/DayNavigation.tsx';
import { DayStrip } from './days/DayStrip.tsx';
import { PlannerPool } from './pool/PlannerPool.tsx';
import { QuickCreateBar } from './QuickCreateBar.tsx';
import { DayHours } from './schedule/DayHours.tsx';
import { usePlannerActions, usePlannerState } from './state/PlannerState.ts';

/** Days, and beside them what is not on one yet. */
export function BoardLayout({ isPinned }: { readonly isPinned: boolean }) {
  const { today, planner, preferences } = usePlannerState();
  // While no day is stored, the view goes on with `today` when the date changes.
  const { zoom, hasFocus, selectedDay = today, show } = preferences;
  const { commitmentCreated } = usePlannerActions();
  // Strip and lanes share these days, and the first lane alone carries the notice, so that a
  // failure is not repeated in each.
  const days = daysFrom(firstDayFor(selectedDay, today));
  // Today is stored as no day at all: on the 10th, a click on the 10th stores undefined and one on
  // the 11th stores its date.
  const openDay = (date: string) => show({ selectedDay: date === today ? undefined : date, zoom: 'day' });
  return (
    <div className="plan-board">
      {!isPinned && <DayNavigation />}
      {/* What is planned before the plan is there would be lost. */}
      <div className="plan-strip" inert={!planner}>
        <DayStrip days={days} selectedDay={selectedDay} onSelectDay={isPinned ? undefined : openDay} />
        <div className="plan-create">
          <QuickCreateBar onCommitmentCreated={commitmentCreated} />
          <span>Drag a task onto a day to plan it — or click a day to open it</span>
        </div>
      </div>
      <div className="plan-main">
        {!hasFocus && <PlannerPool />}
        {zoom === 'week' ? (
          <div className="plan-lanes">
            {days.map((date) => (
              <DayColumn key={date} date={date} onOpenDay={openDay} hasNotice={date === days[0]} />
            ))}
          </div>
        ) : (
          <div className="plan-one-day">
            <DayColumn
              key={preferences.selectedDay ?? 'today'} // who types there at midnight goes on typing
              date={selectedDay}
              isWide
              hasFocus={hasFocus}
              hasQuickAdd={!isPinned}
              hasNotice
            />
            <DayHours date={selectedDay} />
          </div>
        )}
      </div>
    </div>
  );
}
