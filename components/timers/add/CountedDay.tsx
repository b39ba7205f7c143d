import { CalendarDays } from 'lucide-react';
import { useState } from 'react';
import { readDay } from '#core/lib/time.ts';
import { useToday } from '#ui/hooks/useToday.ts';

interface CountedDayProps {
  /** Of its sentence, which describes the dialog: the focus begins below it. */
  readonly id: string;
  /** "YYYY-MM-DD" */
  readonly day: string;
  /** The day that the person looks at. */
  readonly dayInView: string;
  readonly onChoose: (day: string) => void;
}

/** Names the day that hours count for, with the way to the other one that may be meant. Not where it can only be today. */
export function CountedDay({ id, day, dayInView, onChoose }: CountedDayProps) {
  const today = useToday();
  const [left, setLeft] = useState<string>(); // the way back after a press by mistake
  if (day === today && dayInView === today && !left) return null;
  const other = left ?? (day === dayInView ? today : dayInView);
  const nameOf = (one: string) => (one === today ? 'today' : readDay(one)?.format('ddd, MMM D'));
  return (
    <p className="col-span-full flex gap-2 text-12 text-ink-2">
      <CalendarDays className="tlm-i tlm-i-14 mt-px flex-none text-ink-3" />
      <span>
        <span id={id} role="status">
          This time counts for <b className="font-semibold text-ink">{nameOf(day)}</b>.
        </span>{' '}
        <button
          type="button"
          className="tlm-target font-medium whitespace-nowrap text-primary-ink hover:underline"
          onClick={() => {
            setLeft(day);
            onChoose(other);
          }}
        >
          Make it {nameOf(other)}
        </button>
      </span>
    </p>
  );
}
