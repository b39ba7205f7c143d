import { ChevronLeft, ChevronRight } from 'lucide-react';
import { useRef } from 'react';
import { readDay } from '#core/lib/time.ts';

interface DayFieldProps {
  /** "YYYY-MM-DD" */
  readonly day: string;
  readonly onChange: (day: string) => void;
}

/** The day that is looked at, with the way to the next ones and to any other. */
export function DayField({ day, onChange }: DayFieldProps) {
  const calendar = useRef<HTMLInputElement>(null);
  const go = (days: number) => onChange(readDay(day)!.add(days, 'day').format('YYYY-MM-DD'));
  return (
    <div className="relative flex h-8 items-center rounded-control text-13 font-medium inset-ring inset-ring-fill-strong pointer-coarse:h-10">
      <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Previous day" onClick={() => go(-1)}>
        <ChevronLeft className="tlm-i" />
      </button>
      {/* A date field would write the day in the browser's own way, so it only brings the calendar. */}
      <button
        type="button"
        className="h-full w-21"
        aria-label={`Day: ${day}`}
        onClick={() => calendar.current!.showPicker()}
      >
        {day}
      </button>
      <input
        ref={calendar}
        type="date"
        tabIndex={-1}
        aria-hidden
        className="pointer-events-none absolute inset-0 opacity-0"
        min="1900-01-01"
        max="9999-12-31"
        value={day}
        onChange={({ target }) => target.value && onChange(target.value)}
      />
      <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Next day" onClick={() => go(1)}>
        <ChevronRight className="tlm-i" />
      </button>
    </div>
  );
}
