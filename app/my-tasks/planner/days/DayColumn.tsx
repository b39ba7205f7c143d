import { Calendar, Check } from 'lucide-react';
import { type DragEvent, useCallback, useMemo, useState } from 'react';
import { useHasCommitments } from '#core/commitments/useHasCommitments.ts';
import type { PlanItem } from '#core/planning/resolvePlanItem.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { PlanNotice } from '../PlanNotice.tsx';
import { usePlannerActions, usePlannerState } from '../state/PlannerState.ts';
import { isWeekend, nameOf, shortDate } from './dates.ts';
import { DayEvents } from './DayEvents.tsx';
import { DayQuickAdd } from './DayQuickAdd.tsx';
import { acceptEntry, hasLeft, readEntry } from './dropEntry.ts';
import { isFinished } from './isFinished.ts';
import { PlanCard } from './PlanCard.tsx';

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

const NO_ITEMS: readonly PlanItem[] = [];
const NO_EVENTS: readonly CalendarEvent[] = [];
/** Pixels. */
const CARD = { line: 42, block: 52 };

/** A day with what the person means to do on it, in their order. */
export function DayColumn({
  date,
  isWide = false,
  hasFocus = false,
  hasQuickAdd = true,
  onOpenDay,
  hasNotice = false,
}: DayColumnProps) {
  const { today, planner, taskFailure, days, events } = usePlannerState();
  const { quickAdd } = usePlannerActions();
  const hasCommitments = useHasCommitments();
  const statusLists = useSelect('statusLists', (rows) => rows);
  const [showsEvents, setShowsEvents] = useState(false);
  const [showsFinished, setShowsFinished] = useState(true);
  const [box, setBox] = useState<HTMLElement | null>(null);
  const { place, ...dropZone } = useDropZone(date);

  const items = days.get(date) ?? NO_ITEMS;
  const [open, finished] = useMemo(
    () => [
      items.filter((item) => !isFinished(item, statusLists)),
      items.filter((item) => isFinished(item, statusLists)),
    ],
    [items, statusLists],
  );

  const dayEvents = events.get(date) ?? NO_EVENTS;
  const isToday = date === today;
  const name = nameOf(date, today);

  const drawCards = (areFinished: boolean) => (item: PlanItem) => (
    <>
      {place === item.id && <div className="plan-landing mb-1" />}
      <PlanCard {...{ item, date, today, isFinished: areFinished, isWide, hasFocus }} />
    </>
  );
  const list = { rowHeight: isWide ? CARD.line : CARD.block, isMeasured: true, gap: 4, box };
  return (
    <section
      aria-label={`${name}, ${shortDate(date)}`}
      className={`plan-lane ${isWide ? 'is-wide' : ''} ${isWeekend(date) && !isToday ? 'is-weekend' : ''}`}
    >
      <header className="plan-lane-head">
        <h2 className={isToday ? 'text-warning-ink' : ''}>
          {onOpenDay ? (
            <button type="button" className="tlm-target hover:underline" onClick={() => onOpenDay(date)}>
              {name}
            </button>
          ) : (
            name
          )}
        </h2>
        <span className="flex-1 text-12 text-ink-3">{shortDate(date)}</span>
        {dayEvents.length > 0 && (
          <button
            type="button"
            className="tlm-btn btn-ghost btn-sm"
            title={showsEvents ? 'Hide events' : 'Show events'}
            aria-pressed={showsEvents}
            onClick={() => setShowsEvents(!showsEvents)}
          >
            <Calendar className="tlm-i tlm-i-12" />
            {dayEvents.length}
          </button>
        )}
        {items.length > 0 && <span className="tlm-count is-neutral">{items.length}</span>}
      </header>
      <div
        ref={setBox}
        tabIndex={-1} // has the focus when a card goes that had it
        className={`plan-day tlm-scrollbar ${isToday ? 'is-today' : ''} ${place === undefined ? '' : 'is-over'}`}
        {...(planner && dropZone)}
      >
        {showsEvents && <DayEvents events={dayEvents} />}
        {hasNotice && <PlanNotice />}
        {planner && !taskFailure && items.length === 0 && <p>Drag tasks here</p>}
        {open.length > 0 && (
          <LongList label={`Planned for ${name}`} items={open} {...list}>
            {drawCards(false)}
          </LongList>
        )}
        {finished.length > 0 && (
          <button
            type="button"
            className="tlm-btn btn-ghost btn-sm flex-none self-start text-ink-3"
            title={showsFinished ? 'Hide finished' : 'Show finished'}
            aria-expanded={showsFinished}
            onClick={() => setShowsFinished(!showsFinished)}
          >
            <Check className="tlm-i tlm-i-14" />
            {finished.length} done{!showsFinished && ' · show'}
          </button>
        )}
        {finished.length > 0 && showsFinished && (
          <LongList label={`Finished on ${name}`} items={finished} {...list}>
            {drawCards(true)}
          </LongList>
        )}
        {place === LAST && <div className="plan-landing" />}
        {hasQuickAdd && hasCommitments && planner && <DayQuickAdd date={date} onAdd={(text) => quickAdd(date, text)} />}
      </div>
    </section>
  );
}

const LAST = '';

/** Takes what is dropped: before the card under the pointer, else at the end of the day. */
function useDropZone(date: string) {
  const { move, reorder } = usePlannerActions();
  /** The card before which it would land. */
  const [place, setPlace] = useState<string>();
  const cardUnder = ({ target }: DragEvent) => (target as Element).closest<HTMLElement>('[data-entry]')?.dataset.entry;
  return {
    place,
    onDragOver: (event: DragEvent) => {
      if (acceptEntry(event)) setPlace(cardUnder(event) ?? LAST);
    },
    onDragLeave: (event: DragEvent) => hasLeft(event) && setPlace(undefined),
    onDrop: useCallback(
      (event: DragEvent) => {
        setPlace(undefined);
        const entry = readEntry(event);
        if (!entry) return;
        event.preventDefault();
        const [id, from] = entry;
        const before = cardUnder(event);
        if (before === undefined) void move(id, from, date);
        else if (before !== id) void reorder(date, id, before);
      },
      [move, reorder, date],
    ),
  };
}
