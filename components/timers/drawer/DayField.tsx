/*
 * Shows a day between two arrows, and opens a calendar when the day itself is pressed. The parent
 * owns the day: the arrows count from the prop and report the result through `onChange`.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { readDay } from '#core/lib/time.ts';
import { useCalendar } from '#ui/forms/useCalendar.ts';

interface DayFieldProps {
  /** "YYYY-MM-DD" */
  readonly day: string;
  readonly onChange: (day: string) => void;
}

/** The day that is looked at, with the way to the next ones and to any other. */
export function DayField({ day, onChange }: DayFieldProps) {
  const { shown, open, field } = useCalendar(day, (chosen) => chosen && onChange(chosen)); // emptied, it changes nothing
  // Needs a `day` that can be read as a date. Adding whole days crosses the end of a month: -1
  // from 2026-03-01 gives 2026-02-28.
  const go = (days: number) => onChange(readDay(day)!.add(days, 'day').format('YYYY-MM-DD'));
  return (
    <div className="relative flex h-8 items-center rounded-control text-13 font-medium inset-ring inset-ring-fill-strong pointer-coarse:h-10">
      <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Previous day" onClick={() => go(-1)}>
        <ChevronLeft className="tlm-i" />
      </button>
      <button type="button" className="h-full w-21" aria-label={`Day: ${shown || day}`} onClick={open}>
        {shown || day}
      </button>
      <input {...field} />
      <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Next day" onClick={() => go(1)}>
        <ChevronRight className="tlm-i" />
      </button>
    </div>
  );
}
