/*
 * Shows a sub-task's due day on a button and passes a newly picked day to the caller, without
 * saving anything itself. The stored value is cut down to its day for the calendar field, and the
 * text and colour of the chip follow from what that field shows.
 */
import { Calendar } from 'lucide-react';
import { readDay } from '#core/lib/time.ts';
import { useCalendar } from '#ui/forms/useCalendar.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { dueDateChipLabel } from './dueDateChipLabel.ts';

interface SubtaskDueDateProps {
  readonly due: string | null;
  /** Of the sub-task. */
  readonly title: string;
  /** Gets "YYYY-MM-DD", or null when the day was cleared. */
  readonly onChange: (day: string | null) => void;
}

/** The due day as a chip; a press opens the system's calendar. */
export function SubtaskDueDate({ due, title, onChange }: SubtaskDueDateProps) {
  // A date field says "no day" with an empty text, while the record uses null, so the value is
  // translated on the way in and on the way out.
  const { shown, open, field } = useCalendar(readDay(due)?.format('YYYY-MM-DD') ?? '', (day) => onChange(day || null));
  const label = dueDateChipLabel(shown);
  // Days are counted from today: -1 is overdue and gets the danger colours, 0 the warning ones, 3
  // the plain ones. Without a label the tone goes unused, as the button then takes its icon style.
  const tone = !label
    ? ''
    : label.days < 0
      ? 'bg-danger-tint text-danger-ink'
      : label.days === 0
        ? 'bg-warning-tint text-warning-ink'
        : 'bg-fill text-ink-2';
  return (
    <span className="relative inline-flex flex-none">
      <button
        type="button"
        className={`tlm-btn btn-sm text-12 font-medium ${label ? tone : 'btn-ghost btn-icon'}`}
        aria-label={rowLabel(label ? `Due ${label.text}` : 'Set due date', title)}
        onClick={open}
      >
        {label?.text ?? <Calendar className="tlm-i tlm-i-14" />}
      </button>
      <input {...field} />
    </span>
  );
}
