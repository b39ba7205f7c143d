import { followChanges } from './followChanges.ts';
import type { Records } from './records.ts';

/** Computes something of all records only when one of them has changed since it last did. */
export function remember<Result>(compute: (records: Records) => Result): (records: Records) => Result {
  const known = new WeakMap<Records, () => Result>();
  const follow = (records: Records) => {
    const changedLists = followChanges(records);
    let isCurrent = false;
    let result: Result;
    return () => {
      isCurrent = changedLists().length === 0 && isCurrent;
      if (!isCurrent) result = compute(records);
      isCurrent = true;
      return result;
    };
  };
  return (records) => {
    const current = known.get(records) ?? follow(records);
    known.set(records, current);
    return current();
  };
}
