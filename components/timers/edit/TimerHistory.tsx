/*
 * Loads the history of a timer and lists it in a table, sorted by descending id: entries 3, 9 and
 * 5 appear as 9, 5, 3. The sort works on a copy, which leaves the loaded data as it was. An entry
 * whose duration is null or missing shows the duration passed in, while a recorded 0 stays 0. In a
 * narrow container the cells wrap and the note moves to a line below the others.
 */
import { timeToString } from '#core/lib/durations.ts';
import { readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimerHistory } from '#core/services/timers.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FormattedNote } from '../notes/FormattedNote.tsx';

interface TimerHistoryProps {
  readonly timerId: Timer['id'];
  /** Seconds, for entries without a duration of their own. */
  readonly duration: number | undefined;
}

/** What became of a timer so far, newest first. */
export function TimerHistory({ timerId, duration = 0 }: TimerHistoryProps) {
  // The key contains the id, so the requests of two timers have different names: timer 12 asks for
  // "history of timer 12". The signal is handed on to the service call, which lets the request be
  // aborted. The duration is not part of the key, because it only affects how entries are drawn.
  const request = useRequest(`history of timer ${timerId}`, (signal) => getTimerHistory(timerId, signal));
  // Loaded takes the request with its skeleton and failure text, so the function inside deals only
  // with a history that has arrived. An empty one gets a row across all four columns. An entry
  // without a status has no badge, and one whose time can't be read leaves its last cell empty.
  return (
    <Loaded
      request={request}
      skeleton={<div className="tlm-skeleton mx-6 my-2 h-24" />}
      failureText="The history couldn't be loaded."
      className="mx-6 my-2"
    >
      {({ history }) => (
        <table className="tlm-table w-full text-left">
          <thead className="@max-[400px]:sr-only">
            <tr>
              <th className="pl-6">Status</th>
              <th>Duration</th>
              <th className="w-full">Notes</th>
              <th className="pr-6">Updated</th>
            </tr>
          </thead>
          <tbody>
            {history
              .toSorted((one, other) => other.id - one.id)
              .map((entry) => (
                // Where it is narrow, the note has a line of its own.
                <tr key={entry.id} className="@max-[400px]:flex @max-[400px]:flex-wrap">
                  <td className="pl-6 @max-[400px]:border-0">
                    {entry.status && (
                      <span className={`tlm-badge ${entry.status === 'running' ? 'badge-primary' : 'badge-danger'}`}>
                        {entry.status.toUpperCase()}
                      </span>
                    )}
                  </td>
                  <td className="tlm-num @max-[400px]:border-0 @max-[400px]:px-0">
                    {timeToString(entry.duration ?? duration)}
                  </td>
                  <td className="@max-[400px]:order-last @max-[400px]:w-full @max-[400px]:px-6 @max-[400px]:pt-0">
                    <FormattedNote note={entry.notes} />
                  </td>
                  <td className="pr-6 whitespace-nowrap text-ink-3 @max-[400px]:ml-auto @max-[400px]:border-0">
                    {readInstant(entry.updated_at)?.format('YYYY-MM-DD h:mm A')}
                  </td>
                </tr>
              ))}
            {history.length === 0 && (
              <tr>
                <td colSpan={4} className="px-6 text-ink-3">
                  No history exist
                </td>
              </tr>
            )}
          </tbody>
        </table>
      )}
    </Loaded>
  );
}
