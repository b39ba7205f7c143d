import { useMemo, useState } from 'react';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';

/** A record of QuickBooks that somebody may leave out of the import. */
export interface SkippableRow<Sent> {
  readonly id: string;
  /** As it came: so the server wants it back. */
  readonly sent: Sent;
  /** What it hangs on isn't imported yet. */
  readonly isBlocked: boolean;
  readonly isSkipped: boolean;
}

const never = () => false;

/** Which of the records are imported. Keep the same functions. */
export function useSkippedRows<Sent>(
  records: readonly Sent[] | undefined,
  idOf: (sent: Sent) => string,
  isBlocked: (sent: Sent) => boolean = never,
) {
  const [skipped, setSkipped] = useState<ReadonlySet<string>>(new Set());
  const rows = useMemo(
    () =>
      records?.map((sent): SkippableRow<Sent> => {
        const id = idOf(sent);
        return { id, sent, isBlocked: isBlocked(sent), isSkipped: skipped.has(id) };
      }),
    [records, idOf, isBlocked, skipped],
  );
  const toggle = useSteadyCallback((id: string) =>
    setSkipped((now) => new Set(now.has(id) ? [...now].filter((other) => other !== id) : [...now, id])),
  );
  const included = rows?.filter((row) => !isOmitted(row)).map(({ sent }) => sent) ?? [];
  return {
    included,
    toggle,
    includeAll: () => setSkipped(new Set()),
    /** For an `ImportDialog`. */
    list: { rows, lookOf, count: included.length, isChanged: rows?.some(({ isSkipped }) => isSkipped) ?? false },
  };
}

const isOmitted = ({ isBlocked, isSkipped }: SkippableRow<unknown>) => isBlocked || isSkipped;

const lookOf = (row: SkippableRow<unknown>) => (isOmitted(row) ? 'omitted' : undefined);
