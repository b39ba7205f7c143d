import { useCallback, useEffect, useState } from 'react';
import { timeToString } from '#core/lib/durations.ts';
import { readInstant } from '#core/lib/time.ts';
import type { Timer, TimerHistoryEntry } from '#core/records/timer.ts';
import { getTimerHistory } from '#core/services/timers.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { FormattedNote } from '../notes/FormattedNote.tsx';

interface TimerHistoryProps {
  readonly timerId: Timer['id'];
  /** Seconds, for entries without a duration of their own. */
  readonly duration: number | undefined;
}

/** What became of a timer so far, newest first. */
export function TimerHistory({ timerId, duration = 0 }: TimerHistoryProps) {
  const [entries, setEntries] = useState<readonly TimerHistoryEntry[]>();
  const [hasFailed, setHasFailed] = useState(false);
  const begin = useLatest();
  const load = useCallback(() => {
    const isLatest = begin();
    void getTimerHistory(timerId).then((answer) => {
      if (!isLatest()) return;
      setHasFailed(!answer.success);
      if (answer.success) setEntries(answer.history.toSorted((one, other) => other.id - one.id));
    });
  }, [begin, timerId]);
  useEffect(load, [load]);

  if (hasFailed) {
    return (
      <FailureNotice className="m-4" onRetry={load}>
        The history couldn't be loaded.
      </FailureNotice>
    );
  }
  if (!entries) return <div className="tlm-skeleton mx-6 my-2 h-24" aria-busy="true" />;
  return (
    <table className="tlm-table w-full text-left">
      <thead>
        <tr>
          <th className="pl-6">Status</th>
          <th>Duration</th>
          <th className="w-full">Notes</th>
          <th className="pr-6">Updated</th>
        </tr>
      </thead>
      <tbody>
        {entries.map((entry) => (
          <tr key={entry.id}>
            <td className="pl-6">
              {entry.status && (
                <span className={`tlm-badge ${entry.status === 'running' ? 'badge-primary' : 'badge-danger'}`}>
                  {entry.status.toUpperCase()}
                </span>
              )}
            </td>
            <td className="tlm-num">{timeToString(entry.duration ?? duration)}</td>
            <td>
              <FormattedNote note={entry.notes} />
            </td>
            <td className="pr-6 text-ink-3 @min-[400px]:whitespace-nowrap">
              <Moment text={entry.updated_at} />
            </td>
          </tr>
        ))}
        {entries.length === 0 && (
          <tr>
            <td colSpan={4} className="px-6 text-ink-3">
              No history exist
            </td>
          </tr>
        )}
      </tbody>
    </table>
  );
}

/** Breaks at most between the day and the time. */
function Moment({ text }: { readonly text: string }) {
  const moment = readInstant(text);
  return (
    moment && (
      <>
        <span className="whitespace-nowrap">{moment.format('YYYY-MM-DD')}</span>{' '}
        <span className="whitespace-nowrap">{moment.format('h:mm A')}</span>
      </>
    )
  );
}
