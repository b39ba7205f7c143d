import { useClient } from '#components/clients/useClient.ts';
import { Money } from '#components/presentation/Money.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { NoTask } from '#components/reports/NoTask.tsx';
import { TimerDate } from '#components/reports/TimerDate.tsx';
import { TimerId } from '#components/reports/TimerId.tsx';
import { TimerPerson } from '#components/reports/TimerPerson.tsx';
import { FormattedNote } from '#components/timers/notes/FormattedNote.tsx';
import { timeToDecimal, timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import type { Column } from '#ui/lists/column.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { earnedBy, totalsOf } from './earnings.ts';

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
        Earned: <Money amount={timers && totalsOf(timers).earned} kind="workerRate" />
      </>
    ),
    width: 152,
    kind: 'number',
    onPhone: 'key',
    cell: (timer) => <Earned timer={timer} />,
  },
  { head: 'Project', width: 176, onPhone: 'subtitle', cell: (timer) => <ProjectName timer={timer} /> },
  { head: 'Date & Time', width: 160, cell: (timer) => <TimerDate timer={timer} /> },
  { head: 'User', width: 64, cell: (timer) => <TimerPerson timer={timer} /> },
  {
    head: (timers) => <TotalTime seconds={timers && totalsOf(timers).seconds} />,
    width: 120,
    kind: 'number',
    cell: ({ duration, invoice_duration }) => (
      <>
        {timeToString(duration)} ({timeToDecimal(duration)})
        {invoice_duration !== null && invoice_duration !== duration && (
          <small className="text-danger-ink">{timeToString(invoice_duration)}</small>
        )}
      </>
    ),
  },
  { head: 'Task', width: 180, grows: true, onPhone: 'title', cell: (timer) => timer.task_title || <NoTask /> },
  { head: 'Notes', width: 324, onPhone: 'line', cell: ({ notes }) => notes && <FormattedNote note={notes} /> },
];

interface TimerProps {
  readonly timer: Timer;
}

function Earned({ timer }: TimerProps) {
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

function ProjectName({ timer }: TimerProps) {
  const project = useProject(timer.project_id);
  const client = useClient(timer.client_id)?.name ?? timer.client_name;
  if (!timer.project_id) return <span className="text-danger-ink">No Project</span>;
  return (
    <>
      {client && <small>{client}</small>}
      {project?.name ?? timer.project_name}
    </>
  );
}

function TotalTime({ seconds }: { readonly seconds: number | undefined }) {
  return (
    <span className="block py-1.5">
      Time
      <br />
      {seconds === undefined ? '—' : `${timeToString(seconds)}(${timeToDecimal(seconds)})`}
    </span>
  );
}
