/*
 * Wraps an editable cell for hours, shared by saved lines and new rows; the caller decides what
 * saving means.
 */
import { readAmount } from '#core/lib/money.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { findHoursError } from './hours.ts';

interface HoursFieldProps {
  readonly subject: string;
  readonly hours: number;
  readonly save: (hours: number, from: number) => Promise<Refusal | void>;
}

/** How long something took, to be changed. */
export function HoursField({ subject, hours, save }: HoursFieldProps) {
  // The value keeps its precision while the text has two decimals: 0.333 hours stand as 0.33.
  // Negative hours are turned down by findHoursError.
  return (
    <EditableCell
      label="Hours"
      subject={subject}
      value={hours}
      text={hours.toFixed(2)}
      read={readAmount}
      findError={findHoursError}
      save={save}
      failureText="Couldn't save the hours. Try again."
      className="tlm-quiet-input tlm-target tlm-num"
    />
  );
}
