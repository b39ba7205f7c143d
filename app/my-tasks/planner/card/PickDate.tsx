import { CalendarSearch } from 'lucide-react';
import { useCalendar } from '#components/tasks/dueDate/useCalendar.ts';
import { PlanMenuItem } from './PlanMenuItem.tsx';

interface PickDateProps {
  /** The first day that can be chosen. */
  readonly from: string;
  readonly onPick: (day: string) => void;
  /** Called before the calendar opens. */
  readonly onOpen?: () => void;
}

/** The entry of a menu that asks for any day. */
export function PickDate({ from, onPick, onOpen }: PickDateProps) {
  const { field, open } = useCalendar('', onPick);
  return (
    <span className="relative isolate block">
      <PlanMenuItem
        icon={CalendarSearch}
        label="Pick a date…"
        onClick={() => {
          onOpen?.();
          open();
        }}
      />
      <input {...field} min={from} />
    </span>
  );
}
