/*
 * Puts together one day of the planner: a head with its counts, and below it a zone that holds
 * events, notices, cards and the field for jotting. Entries and events come from the planner's
 * shared state, looked up by date. The zone's element is shared by the hooks for scrolling and
 * nearness, while the drop hook gives the place where a dragged entry would land. That place goes
 * down to the cards, or is drawn after them when it is the end of the day.
 */
import { useRef, useState } from 'react';
import { useHasCommitments } from '#core/commitments/useHasCommitments.ts';
import type { PlanItem } from '#core/planning/resolvePlanItem.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import { isWeekend, nameOf, shortDate } from '../dates.ts';
import { PlanNotice } from '../PlanNotice.tsx';
import { usePlannerActions, usePlannerState } from '../state/PlannerState.ts';
import { useOwnBox } from '../useOwnBox.ts';
import { DayCards } from './DayCards.tsx';
import { DayEvents } from './DayEvents.tsx';
import { DayHead } from './DayHead.tsx';
import { DayQuickAdd } from './DayQuickAdd.tsx';
import { LAST, useDropZone } from './useDropZone.ts';
import { useHasBeenNear } from './useHasBeenNear.ts';

/**
 * Only the date is required. The defaults give a narrow column with a quick-add field, without
 * focus controls, notice or a link to the day.
 */
interface DayColumnProps {
  readonly date: string;
  /** Fills the free space, with a line for each card. */
  readonly isWide?: boolean;
  /** Cards have what it takes to work through the day. */
  readonly hasFocus?: boolean;
  readonly hasQuickAdd?: boolean;
  /** Opens the day by itself. */
  readonly onOpenDay?: (date: string) => void;
  /** Says for all days why nothing stands on them. */
  readonly hasNotice?: boolean;
}

/**
 * Shared constants rather than new arrays in each render: an empty day keeps the same reference,
 * so the memo in DayCards is not worked out again for nothing.
 */
const NO_ITEMS: readonly PlanItem[] = [];
const NO_EVENTS: readonly CalendarEvent[] = [];

/** A day with what the person means to do on it. */
export function DayColumn({
  date,
  isWide = false,
  hasFocus = false,
  hasQuickAdd = true,
  onOpenDay,
  hasNotice = false,
}: DayColumnProps) {
  const { today, planner, days, events, planFailure, taskFailure, commitmentFailure } = usePlannerState();
  const { quickAdd } = usePlannerActions();
  const hasCommitments = useHasCommitments();
  // Lives in the column because the button is in the head and the list of events is in the zone
  // below.
  const [showsEvents, setShowsEvents] = useState(false);
  const zone = useRef<HTMLDivElement>(null);
  const box = useOwnBox(zone);
  // The cards wait for this, while the head and its counts do not, so a column that is still far
  // off already says how much is planned.
  const isNear = useHasBeenNear(zone, isWide);
  // Three cases matter for the place: undefined when nothing would land, the id of a card to land
  // before it, and LAST to land behind the cards.
  const { place, dropZone } = useDropZone(date);

  // One reason is enough: a failure of the plan goes before one of the tasks, and that before one
  // of the commitments. Any of them also holds back the invitation to drag tasks here, as an empty
  // day would then prove nothing.
  const failure = planFailure ?? taskFailure ?? commitmentFailure;
  const items = days.get(date) ?? NO_ITEMS;
  const dayEvents = events.get(date) ?? NO_EVENTS;
  // Also takes the weekend look away, so a Saturday that is today looks like today and not like a
  // weekend.
  const isToday = date === today;
  const name = nameOf(date, today);
  return (
    <section
      aria-label={`${name}, ${shortDate(date)}`}
      className={`plan-lane ${isWide ? 'is-wide' : ''} ${isWeekend(date) && !isToday ? 'is-weekend' : ''}`}
    >
      <DayHead
        {...{ date, name, isToday, showsEvents }}
        count={items.length}
        eventCount={dayEvents.length}
        onShowEvents={setShowsEvents}
        onOpen={onOpenDay}
      />
      <div
        ref={zone}
        tabIndex={-1} // has the focus when a card goes that had it
        className={`plan-day tlm-scrollbar ${isToday ? 'is-today' : ''} ${place === undefined ? '' : 'is-over'}`}
        {...(planner && dropZone)}
      >
        {showsEvents && <DayEvents date={date} events={dayEvents} />}
        {hasNotice && <PlanNotice failure={failure} />}
        {planner && !failure && items.length === 0 && <p>Drag tasks here</p>}
        {isNear && <DayCards {...{ date, today, items, isWide, hasFocus, place, box }} />}
        {place === LAST && <div className="plan-landing" />}
        {hasQuickAdd && hasCommitments && planner && (
          <DayQuickAdd date={date} onAdd={(text, sent) => quickAdd(date, text, sent)} />
        )}
      </div>
    </section>
  );
}
