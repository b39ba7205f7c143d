/*
 * Draws the head of a day: its name, its short date, a switch for the events and the number of
 * planned entries. It keeps no state; the column owns whether events are shown and gets the wanted
 * value back.
 */
import { Calendar } from 'lucide-react';
import { shortDate } from '../dates.ts';

interface DayHeadProps {
  readonly date: string;
  readonly name: string;
  readonly isToday: boolean;
  readonly count: number;
  /**
   * At zero the switch is left out altogether, so a day without events offers nothing to unfold.
   */
  readonly eventCount: number;
  readonly showsEvents: boolean;
  /**
   * Gets the state that is wanted next, not a bare signal to toggle: with events in view a click
   * passes false.
   */
  readonly onShowEvents: (shows: boolean) => void;
  /** Opens the day by itself. */
  readonly onOpen: ((date: string) => void) | undefined;
}

/**
 * The name becomes a button only where onOpen is given; elsewhere it is plain text within the same
 * heading, so the outline of the page stays the same.
 */
export function DayHead({ date, name, isToday, count, eventCount, showsEvents, onShowEvents, onOpen }: DayHeadProps) {
  return (
    <header className="plan-lane-head">
      <h2 className={isToday ? 'text-warning-ink' : ''}>
        {onOpen ? (
          <button type="button" className="tlm-target hover:underline" onClick={() => onOpen(date)}>
            {name}
          </button>
        ) : (
          name
        )}
      </h2>
      <span className="flex-1 text-12 font-normal text-ink-3">{shortDate(date)}</span>
      {eventCount > 0 && (
        <button
          type="button"
          className="tlm-btn btn-ghost btn-sm"
          title={showsEvents ? 'Hide events' : 'Show events'}
          aria-label={`Events: ${eventCount}`}
          aria-pressed={showsEvents}
          onClick={() => onShowEvents(!showsEvents)}
        >
          <Calendar className="tlm-i tlm-i-12" />
          {eventCount}
        </button>
      )}
      {count > 0 && <span className="tlm-count is-neutral">{count}</span>}
    </header>
  );
}
