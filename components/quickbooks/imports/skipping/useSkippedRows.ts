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

/** Which of the records are imported. Where nobody has chosen, `startsSkipped` says it. Keep the same functions. */
export function useSkippedRows<Sent>(
  records: readonly Sent[] | undefined,
  idOf: (sent: Sent) => string,
  isBlocked: (sent: Sent) => boolean = never,
  startsSkipped: (sent: Sent) => boolean = never,
) {
  /** Whether somebody wants to skip a record. */
  const [choices, setChoices] = useState<ReadonlyMap<string, boolean>>(new Map());
  const rows = useMemo(
    () =>
      records?.map((sent): SkippableRow<Sent> => {
        const id = idOf(sent);
        return { id, sent, isBlocked: isBlocked(sent), isSkipped: choices.get(id) ?? startsSkipped(sent) };
      }),
    [records, idOf, isBlocked, startsSkipped, choices],
  );
  const toggle = useSteadyCallback((id: string) => {
    const isSkipped = rows?.find((row) => row.id === id)?.isSkipped;
    setChoices((now) => new Map([...now, [id, !isSkipped]]));
  });
  const isChanged = rows?.some((row) => row.isSkipped !== startsSkipped(row.sent)) ?? false;
  const included = rows?.filter((row) => !isOmitted(row)).map(({ sent }) => sent) ?? [];
  return {
    included,
    toggle,
    forgetChoices: () => setChoices(new Map()),
    /** For an `ImportDialog`. */
    list: { rows, lookOf, count: included.length, isChanged },
  };
}

const isOmitted = ({ isBlocked, isSkipped }: SkippableRow<unknown>) => isBlocked || isSkipped;

const lookOf = (row: SkippableRow<unknown>) => (isOmitted(row) ? 'omitted' : undefined);
