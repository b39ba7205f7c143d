/*
 * Draws one calendar event as a button at its minutes of the day, a pixel to a minute, while
 * acrossDay sets its width by its column and by the blocks beside it.
 */
import { eventTimes, type PlacedEvent } from './layoutCalendarEvents.ts';
import { acrossDay, type Placed } from './placeInColumns.ts';

const DEFAULT_COLOR = '#3b82f6';
/**
 * Hex digits for the opacity, appended to the colour: 31 of 255, about 12%.
 */
const ALPHA = '1f';
/** Pixels, from which on an event has room for its times. */
const TWO_LINES = 28;

interface ScheduleEventProps {
  readonly placed: PlacedEvent;
  readonly blocks: readonly Placed[];
  readonly onOpen: () => void;
}

/** An event of the person's calendar, below their own blocks. */
export function ScheduleEvent({ placed, blocks, onOpen }: ScheduleEventProps) {
  const { event, startMin, endMin, columns } = placed;
  // Only six hex digits pass, because ALPHA is appended: "#abc" would become the invalid "#abc1f".
  const color = /^#[\da-f]{6}$/i.test(event.color ?? '') ? event.color! : DEFAULT_COLOR;
  // 30 minutes give 28, which is not above TWO_LINES; times show from 31 minutes on.
  const height = Math.max(endMin - startMin - 2, 16);
  return (
    <li>
      <button
        type="button"
        className="tlm-event"
        style={{
          top: startMin + 1,
          height,
          ...acrossDay(placed, 'event', blocks),
          borderColor: color,
          backgroundColor: color + ALPHA,
        }}
        onClick={onOpen}
      >
        <span className="block truncate font-medium" title={event.title}>
          {event.title || 'Event'}
        </span>
        {height > TWO_LINES && columns === 1 && <span className="block text-11 text-ink-2">{eventTimes(event)}</span>}
      </button>
    </li>
  );
}
