import { readDay, readInstant } from '#core/lib/time.ts';

type Text = string | null | undefined;

/** A day without a time stays that day in every zone. */
const read = (date: Text) => (date?.trim().length === 10 ? readDay(date) : readInstant(date));

/** When a promise is due: "Fri Nov 13"; with the time unless it is the start or the end of a working day. */
export function commitmentDateLabel(date: Text): string | undefined {
  const due = read(date);
  if (!due) return undefined;
  const isWholeDay = date?.trim().length === 10 || ['9:00', '17:00'].includes(due.format('H:mm'));
  return due.format(isWholeDay ? 'ddd MMM D' : 'ddd MMM D, h:mm A');
}

/** The same date as a date-time field takes it, on the viewer's clock; empty for none. */
export function toDateTimeInputValue(date: Text): string {
  return read(date)?.format('YYYY-MM-DDTHH:mm') ?? '';
}
