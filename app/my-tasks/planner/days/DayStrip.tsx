/*
 * Draws a row of small tiles, one for each given day, and a last one for any other date. A drop
 * runs through useTileDrop, which reads the entry with the helpers of dropEntry and hands on its
 * id and the day it came from. A day's tile moves the entry at once; the last tile keeps it until
 * the calendar returns a day. Tiles take drops only while there is a planner.
 */
import { CalendarSearch } from 'lucide-react';
import { type DragEvent, useState } from 'react';
import { readDay } from '#core/lib/time.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import { useCalendar } from '#ui/forms/useCalendar.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { isWeekend, startOn } from '../dates.ts';
import { usePlannerActions, usePlannerState } from '../state/PlannerState.ts';
import { acceptEntry, type DroppedEntry, hasLeft, readEntry } from './dropEntry.ts';

interface DayStripProps {
  readonly days: readonly string[];
  readonly selectedDay: string;
  /** None where no other day can be opened. */
  readonly onSelectDay: ((date: string) => void) | undefined;
}

/** Two weeks as tiles: each opens its day, and takes what is dropped on it. */
export function DayStrip({ days, selectedDay, onSelectDay }: DayStripProps) {
  return (
    <div className="plan-tiles">
      {days.map((date) => (
        <DayTile key={date} date={date} isSelected={date === selectedDay} onSelect={onSelectDay} />
      ))}
      <AnyDay />
    </div>
  );
}

interface DayTileProps {
  readonly date: string;
  readonly isSelected: boolean;
  readonly onSelect: DayStripProps['onSelectDay'];
}

/**
 * A limit for the dots alone: with six events a tile has four dots, and its tooltip still lists
 * all six.
 */
const MOST_DOTS = 4;

/**
 * Without onSelect the tile is marked as disabled for assistive technology but not with the
 * disabled attribute, so it can still be focused and still takes drops.
 */
function DayTile({ date, isSelected, onSelect }: DayTileProps) {
  const { today, planner, days, events } = usePlannerState();
  const { move } = usePlannerActions();
  // The tile's own date is the target. isOver is taken out first, because the remaining handlers
  // are spread onto the button and it is no attribute of one.
  const { isOver, ...dropZone } = useTileDrop((id, from) => void move(id, from, date));
  // The date must be readable as a day: the assertion skips the check, and the formatting below
  // would throw without a value.
  const day = readDay(date)!;
  const dayEvents = events.get(date) ?? [];
  const count = days.get(date)?.length ?? 0;
  // The conditions that do not hold leave false in the array; the filter drops them before the
  // class names are joined.
  const look = [date === today && 'is-today', isWeekend(date) && 'is-weekend', isOver && 'is-over'].filter(Boolean);
  return (
    <HoverTooltip text={dayEvents.length > 0 && <EventsTip date={date} events={dayEvents} />} className="flex-none">
      <button
        type="button"
        className={`plan-tile ${look.join(' ')}`}
        aria-pressed={isSelected}
        aria-disabled={!onSelect}
        onClick={() => onSelect?.(date)}
        {...(planner && dropZone)}
      >
        <span aria-hidden="true">
          {day.format('dd')}
          <b>{day.format('D')}</b>
          <span className="plan-dots">
            {dayEvents.slice(0, MOST_DOTS).map((_, at) => (
              <i key={at} />
            ))}
          </span>
          {count > 0 && <span className="tlm-count">{count}</span>}
        </span>
        <span className="sr-only">{`${day.format('dddd, MMM D')}${count > 0 ? `, ${count} planned` : ''}`}</span>
      </button>
    </HoverTooltip>
  );
}

/**
 * Shown for a day with at least one event. Keys by position will do, as the rows hold no state.
 */
function EventsTip({ date, events }: { readonly date: string; readonly events: readonly CalendarEvent[] }) {
  return (
    <>
      {readDay(date)!.format('ddd, MMM D')}
      {events.map((event, at) => (
        <span key={at} className="block">
          {startOn(date, event)} {event.title}
        </span>
      ))}
    </>
  );
}

/** Puts what is dropped on it on a day that the calendar asks for. It stays lit while that is open to be chosen. */
function AnyDay() {
  const { planner } = usePlannerState();
  const { move } = usePlannerActions();
  // The entry that waits for its day. It is undefined when the calendar was opened by a click and
  // nothing has been dropped.
  const [dropped, setDropped] = useState<DroppedEntry>();
  // Clearing the state takes effect with the next render, so the entry from this render can still
  // be read in the line after it. If none is waiting, choosing a day moves nothing.
  const { field, open } = useCalendar('', (day) => {
    setDropped(undefined);
    if (dropped) void move(...dropped, day);
  });
  // The entry has to be stored at the drop, since what a drag carries can no longer be read once
  // the event is over.
  const { isOver, ...dropZone } = useTileDrop((...entry) => {
    setDropped(entry);
    open();
  });
  return (
    <span className="relative isolate ml-1.5 flex-none">
      <button
        type="button"
        className={`plan-tile justify-center gap-1.5 pt-0 ${isOver || dropped ? 'is-over' : ''}`}
        title="Pick any date — past the columns, or someday"
        onClick={open}
        {...(planner && dropZone)}
      >
        <CalendarSearch className="tlm-i" />
        Any
      </button>
      <input {...field} />
    </span>
  );
}

/**
 * Gives the drag handlers for a tile together with whether an entry is over it. The callback gets
 * the id and the planned day it came from, which is undefined for an entry that was on no day.
 */
function useTileDrop(onDropEntry: (...entry: DroppedEntry) => void) {
  const [isOver, setIsOver] = useState(false);
  return {
    isOver,
    // acceptEntry does more than answer: it also prevents the default, without which the browser
    // would not allow a drop here.
    onDragOver: (event: DragEvent) => setIsOver(acceptEntry(event)),
    // The event also fires when the pointer goes on to a child, such as the number in the tile;
    // without the check the light would flicker.
    onDragLeave: (event: DragEvent) => hasLeft(event) && setIsOver(false),
    onDrop: (event: DragEvent) => {
      // No dragleave follows a drop, so the light has to go out here, even if nothing usable was
      // dropped.
      setIsOver(false);
      const entry = readEntry(event);
      // Something without an id of an entry is left to the browser's default handling.
      if (!entry) return;
      event.preventDefault();
      onDropEntry(...entry);
    },
  };
}
