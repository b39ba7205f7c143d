import { Money } from '#components/presentation/Money.tsx';
import { NoTask } from '#components/reports/NoTask.tsx';
import { timeColumn } from '#components/reports/timeColumn.tsx';
import { TimerDate } from '#components/reports/TimerDate.tsx';
import { TimerId } from '#components/reports/TimerId.tsx';
import { TimerPerson } from '#components/reports/TimerPerson.tsx';
import { TimerProject } from '#components/reports/TimerProject.tsx';
import { FormattedNote } from '#components/timers/notes/FormattedNote.tsx';
import type { Timer } from '#core/records/timer.ts';
import type { Column } from '#ui/lists/column.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { earnedBy, totalEarnedBy } from './earnings.ts';

/** What the report tells of each timer, and of all. */
export const dailyColumns: readonly Column<Timer>[] = [
  {
    head: (timers) => `${timers?.length ?? ''} Entries`,
    width: 104,
    cell: (timer, open) => (
      <>
        <TimerId timer={timer} onOpen={open} />
        {timer.reviewed_at && (
          <HoverTooltip text={`Reviewed at ${timer.reviewed_at}`} className="text-11 text-success-ink md:mt-1 md:block">
            ✓ reviewed
          </HoverTooltip>
        )}
      </>
    ),
  },
  {
    head: (timers) => (
      <>
        Earned: <Money amount={timers && totalEarnedBy(timers)} kind="workerRate" />
      </>
    ),
    width: 152,
    kind: 'number',
    onPhone: 'key',
    cell: (timer) => <Earned timer={timer} />,
  },
  { head: 'Project', width: 176, onPhone: 'subtitle', cell: (timer) => <TimerProject timer={timer} /> },
  { head: 'Date & Time', width: 160, cell: (timer) => <TimerDate timer={timer} /> },
  { head: 'User', width: 64, cell: (timer) => <TimerPerson timer={timer} /> },
  timeColumn,
  { head: 'Task', width: 180, grows: true, onPhone: 'title', cell: (timer) => timer.task_title || <NoTask /> },
  { head: 'Notes', width: 324, onPhone: 'line', cell: ({ notes }) => notes && <FormattedNote note={notes} /> },
];

function Earned({ timer }: { readonly timer: Timer }) {
  const rate = timer.user_rate ?? 0;
  return (
    <>
      <Money
        amount={earnedBy(timer)}
        kind="workerRate"
        className={rate * timer.duration > 0 ? 'text-ink-2' : 'text-danger-ink'}
      />
      <small>
        <Money amount={rate} kind="workerRate" className="tlm-badge h-4" />
      </small>
    </>
  );
}
