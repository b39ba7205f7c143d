/*
 * Moves the chosen day and switches between the views of the planner. Everything it changes goes
 * through the stored preferences with show, and what it displays is worked out again from them and
 * from today. The chosen day is the one source; the first day in view is derived from it and
 * serves the title and the button back to this week.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { addDays, firstDayFor, titleOf } from '../dates.ts';
import { usePlannerState } from '../state/PlannerState.ts';

/**
 * Zoom and focus are exactly what a click hands to show. Day and Focus share a zoom, so the
 * pressed state compares the focus as well, except in the week, where it makes no difference.
 */
const VIEWS = [
  { label: 'Day', title: 'Day — a single day beside your calendar', zoom: 'day', hasFocus: false },
  {
    label: 'Focus',
    title: 'Focus — the same single day with the pool and filters hidden',
    zoom: 'day',
    hasFocus: true,
  },
  { label: 'Week', title: 'Week — the seven-day overview', zoom: 'week', hasFocus: false },
] as const;

/** Goes from day to day or from week to week, and says how much of them is in view. */
export function DayNavigation() {
  const { today, preferences } = usePlannerState();
  // A missing day in the preferences means today, which is why the default stands here.
  const { zoom, hasFocus, show, selectedDay = today } = preferences;
  const first = firstDayFor(selectedDay, today);
  const isWeek = zoom === 'week';
  // Today is stored as no day at all, so the view moves along when the date changes instead of
  // staying on yesterday.
  const open = (day: string) => show({ selectedDay: day === today ? undefined : day });
  // Steps count from the chosen day, not from the first in view. In a week with today on Tuesday
  // the 10th, "Next" chooses the 17th, which then comes first; "Previous" leads back to the 10th
  // and is stored as none.
  const go = (direction: 1 | -1) => open(addDays(selectedDay, direction * (isWeek ? 7 : 1)));
  const goToToday = () => open(today);
  return (
    <div className="mb-3 flex min-h-8 flex-wrap items-center gap-1">
      <IconButton Icon={ChevronLeft} size="md" label="Previous" onClick={() => go(-1)} />
      {isWeek && <h2 className="min-w-21 px-1 text-center text-16 font-semibold">{titleOf(first, today)}</h2>}
      {!isWeek && (
        <button type="button" className="tlm-btn btn-secondary" disabled={selectedDay === today} onClick={goToToday}>
          Today
        </button>
      )}
      <IconButton Icon={ChevronRight} size="md" label="Next" onClick={() => go(1)} />
      {isWeek && first !== today && (
        <button type="button" className="tlm-btn btn-secondary" onClick={goToToday}>
          This week
        </button>
      )}
      <fieldset className="tlm-segments ml-auto" aria-label="View">
        {VIEWS.map(({ label, title, ...view }) => (
          <button
            key={label}
            type="button"
            className="tlm-segment"
            title={title}
            aria-pressed={zoom === view.zoom && (isWeek || hasFocus === view.hasFocus)}
            onClick={() => show(view)}
          >
            {label}
          </button>
        ))}
      </fieldset>
    </div>
  );
}
