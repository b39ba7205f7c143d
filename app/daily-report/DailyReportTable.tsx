import { useMemo } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { useSelectedTimers } from '#components/reports/useSelectedTimers.ts';
import { timeToDecimal, timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { LongTableBody } from '#ui/lists/LongTableBody.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { DailyReportRow } from './DailyReportRow.tsx';
import { totalsOf } from './earnings.ts';
import { ExportChoice } from './ExportChoice.tsx';

interface DailyReportTableProps {
  /** None while no report is there: then nothing is known of their sums either. */
  readonly timers: readonly Timer[] | undefined;
  readonly isLoading: boolean;
  /** The last question got no answer, so that an empty list says nothing. */
  readonly hasFailed: boolean;
  readonly onOpen: (timer: Timer) => void;
}

const NONE: readonly Timer[] = [];

/** The timers with what they earned, each to be opened, and to be exported when selected. */
export function DailyReportTable({ timers: reported, isLoading, hasFailed, onOpen }: DailyReportTableProps) {
  const timers = reported ?? NONE;
  const { selected, select, setSelected } = useSelectedTimers();
  const { seconds, earned } = useMemo(() => totalsOf(timers), [timers]);
  const chosen = useMemo(() => timers.filter(({ id }) => selected.has(id)), [timers, selected]);
  const isAll = chosen.length > 0 && chosen.length === timers.length;

  return (
    <section aria-label="Timers" className="tlm-card">
      <ExportChoice timers={chosen} />
      <div className="tlm-scrollbar overflow-x-auto border-t border-line">
        <table
          className="tlm-table w-full min-w-[1320px] table-fixed"
          aria-busy={isLoading}
          aria-rowcount={timers.length + 1}
        >
          <thead>
            <tr>
              <th className="w-10">
                <Checkbox
                  aria-label="Select all"
                  checked={isAll}
                  indeterminate={chosen.length > 0 && !isAll}
                  onChange={(event) => setSelected(new Set(event.target.checked ? timers.map(({ id }) => id) : []))}
                />
              </th>
              <th className="w-26">{reported?.length} Entries</th>
              <th className="is-num w-38">
                Earned: <Money amount={reported && earned} kind="workerRate" />
              </th>
              <th className="w-44">Project</th>
              <th className="w-40">Date & Time</th>
              <th className="w-16">User</th>
              <th className="is-num w-30 py-1.5">
                Time
                <br />
                {reported ? `${timeToString(seconds)}(${timeToDecimal(seconds)})` : '—'}
              </th>
              <th>Task</th>
              <th className="w-[324px]">Notes</th>
            </tr>
          </thead>
          {isLoading || timers.length === 0 ? (
            <tbody>
              <tr>
                <td colSpan={9}>
                  {/* In the middle of what a phone shows of the table. */}
                  <div className="sticky left-3 grid h-36 w-[calc(100vw-3rem)] max-w-full place-items-center text-ink-3">
                    {isLoading ? <Spinner size="lg" /> : !hasFailed && 'No data available'}
                  </div>
                </td>
              </tr>
            </tbody>
          ) : (
            <LongTableBody lines={timers}>
              {(timer, place) => (
                <DailyReportRow
                  {...place}
                  timer={timer}
                  isSelected={selected.has(timer.id)}
                  onSelect={select}
                  onOpen={onOpen}
                />
              )}
            </LongTableBody>
          )}
        </table>
      </div>
    </section>
  );
}
