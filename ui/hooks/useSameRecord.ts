import { useMemo } from 'react';

/** A record that is made anew each time, always with the same fields: as it was before while their values are the same. */
export const useSameRecord = <Fields extends object>(record: Fields): Fields =>
  // oxlint-disable-next-line react/exhaustive-deps, react/use-memo -- it depends on its fields
  useMemo(() => record, Object.values(record));
