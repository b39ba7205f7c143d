import type { ReactNode } from 'react';
import { readDay } from '#core/lib/time.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';

interface DayCellProps {
  readonly label: string;
  readonly subject?: string;
  /** YYYY-MM-DD, or an empty text. */
  readonly day: string;
  /** The day as it is shown. */
  readonly content?: ReactNode;
  /** Stands there on the screen while there is no day. */
  readonly placeholder?: string;
  readonly save: (day: string, from: string) => Promise<Refusal | void>;
}

/** A browser gives no text for a day that is half typed, and the year 2 while 2026 is typed. */
const findDayError = (typed: string) => (readDay(typed) && typed > '1900' ? undefined : 'Enter a whole date.');

/** A calendar day that is edited in its place. */
export function DayCell({ day, placeholder = '', ...cell }: DayCellProps) {
  return (
    <EditableCell
      {...cell}
      value={day}
      text={day}
      read={(typed) => typed}
      findError={findDayError}
      placeholder={placeholder}
      failureText="Couldn't save the date. Try again."
      className="tlm-quiet-input tlm-target whitespace-nowrap"
    >
      {(typed, onText) => (
        <TextInput
          type="date"
          size="sm"
          className="relative z-1 w-32 px-2"
          aria-label={cell.label}
          value={typed}
          onChange={({ target }) => onText(target.value)}
        />
      )}
    </EditableCell>
  );
}
