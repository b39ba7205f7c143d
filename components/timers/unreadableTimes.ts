import { readTypedTime } from '#core/lib/time.ts';

export type TimeField = 'report_at' | 'invoiced_at';
type TypedTimes = Readonly<Record<TimeField, string>>;

const TIMES: readonly TimeField[] = ['report_at', 'invoiced_at'];

/** The changed times that no clock shows; they cannot be sent. */
export function unreadableTimes(fields: TypedTimes, shown: TypedTimes): readonly TimeField[] {
  return TIMES.filter((name) => fields[name] !== shown[name] && readTypedTime(fields[name]) === undefined);
}
