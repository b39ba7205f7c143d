import type { ReactNode } from 'react';
import { daysFrom, firstDayFor } from './days/dates.ts';
import { DayColumn } from './days/DayColumn.tsx';
import { DayNavigation } from './days/DayNavigation.tsx';
import { DayStrip } from './days/DayStrip.tsx';
import { PlannerPool } from './pool/PlannerPool.tsx';
import { DayHours } from './schedule/DayHours.tsx';
import { usePlannerState } from './state/PlannerState.ts';

interface BoardLayoutProps {
  readonly isPinned: boolean;
  readonly isLoading: boolean;
  /** Stands on the first day when the plan could not be loaded. */
  readonly notice: ReactNode;
}

/** Days, and beside them what is not on one yet. */
export function BoardLayout({ isPinned, isLoading, notice }: BoardLayoutProps) {
  const { today, planner, preferences } = usePlannerState();
  const { zoom, hasFocus, selectedDay = today, show } = preferences;
  const days = daysFrom(firstDayFor(selectedDay, today));
  const openDay = (date: string) => show({ selectedDay: date === today ? undefined : date, zoom: 'day' });
  return (
    <div className="plan-board">
      {!isPinned && <DayNavigation />}
      {/* What is planned before the plan is there would be lost. */}
      <div className="plan-strip" inert={!planner}>
        <DayStrip days={days} selectedDay={selectedDay} onSelectDay={isPinned ? undefined : openDay} />
        <div className="plan-create">
          <span>Drag a task onto a day to plan it — or click a day to open it</span>
        </div>
      </div>
      <div className="plan-main">
        {!hasFocus && <PlannerPool />}
        {zoom === 'week' ? (
          <div className="plan-lanes">
            {days.map((date) => (
              <DayColumn key={date} date={date} onOpenDay={openDay} notice={date === days[0] && notice} />
            ))}
          </div>
        ) : (
          <>
            <DayColumn
              key={selectedDay}
              date={selectedDay}
              isWide
              hasFocus={hasFocus}
              hasQuickAdd={!isPinned}
              notice={notice}
            />
            <DayHours date={selectedDay} isLoading={isLoading} />
          </>
        )}
      </div>
    </div>
  );
}
