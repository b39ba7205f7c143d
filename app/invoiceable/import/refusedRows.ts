import type { ReviewRow } from '#components/imports/review/reviewRows.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import type { TimerImport } from '#core/services/timers.ts';

type Refusals = NonNullable<TimerImport['errors']>;
type Row = Pick<ReviewRow, 'id'>;

/** Gives refused rows their numbers in the file: the server counts what it was `sent`. */
export function inFile(refused: Refusals, sent: readonly Row[]): Refusals {
  return refused.map(({ row, message }) => ({ row: sent[row - 1]?.id ?? row, message }));
}

/** "There is no such task. (row 3, 5–7)" for each reason. */
export function describeRefusals(refused: Refusals): string {
  const byReason = groupBy(refused, ({ message }) => message);
  return [...byReason].map(([reason, rows]) => `${reason} (row ${joinRanges(rows.map(({ row }) => row))})`).join(' ');
}

function joinRanges(numbers: readonly number[]): string {
  const starts = numbers.filter((number, at) => number - 1 !== numbers[at - 1]);
  const ends = numbers.filter((number, at) => number + 1 !== numbers[at + 1]);
  return starts.map((start, at) => (start === ends[at] ? start : `${start}–${ends[at]}`)).join(', ');
}
