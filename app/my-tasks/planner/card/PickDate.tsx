import { CalendarSearch } from 'lucide-react';
import { useCalendar } from '#ui/forms/useCalendar.ts';
import { MenuItem } from '#ui/overlay/MenuItem.tsx';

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
      <MenuItem
        Icon={CalendarSearch}
        label="Pick a date…"
        onPick={() => {
          onOpen?.();
          open();
        }}
      />
      <input {...field} min={from} />
    </span>
  );
}
