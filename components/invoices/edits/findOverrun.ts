import { ownRefusal } from '#core/api/ownRefusal.ts';
import type { ServiceFailure } from '#core/records/result.ts';

/** What somebody has typed over. */
export interface Replaced<Of> {
  readonly from: string | number;
  /** The same, of a record as it is by now. */
  readonly read: (now: Of) => string | number;
}

/** Refuses what would replace something that the person hasn't seen, since somebody else has changed it meanwhile. */
export function findOverrun<Of>({ from, read }: Replaced<Of>, now: Of, wanted: Of): ServiceFailure | undefined {
  const present = read(now);
  if (present === from || present === read(wanted)) return undefined;
  const text = typeof present === 'number' ? present.toFixed(2) : present;
  const how = text ? `changed this to “${text}”` : 'emptied this';
  return { ...ownRefusal(`Somebody has ${how} meanwhile. Save again to keep yours.`), presentValue: present };
}
