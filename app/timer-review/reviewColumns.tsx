import { ClientMark } from '#components/clients/ClientMark.tsx';
import { useClient } from '#components/clients/useClient.ts';
import { Money } from '#components/presentation/Money.tsx';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { NoTask } from '#components/reports/NoTask.tsx';
import { ReviewButton } from '#components/reports/ReviewButton.tsx';
import { TimerDate } from '#components/reports/TimerDate.tsx';
import { TimerId } from '#components/reports/TimerId.tsx';
import { TimerMarks } from '#components/reports/TimerMarks.tsx';
import { TimerPerson } from '#components/reports/TimerPerson.tsx';
import { FormattedNote } from '#components/timers/notes/FormattedNote.tsx';
import { timeToHours, timeToString } from '#core/lib/durations.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { Column } from '#ui/lists/column.ts';
import { costAtRate } from './costAtRate.ts';

/** What the review tells of each timer. */
export function reviewColumns(onReview: (timer: Timer) => Promise<void>): readonly Column<Timer>[] {
  return [
    {
      head: 'ID',
      width: 84,
      cell: (timer, open) => (
        <>
          <TimerId timer={timer} onOpen={open} />
          <TimerMarks timer={timer} />
        </>
      ),
    },
    { head: 'Rate', width: 144, kind: 'number', onPhone: 'key', cell: (timer) => <Costs timer={timer} /> },
    { head: 'Project', width: 176, onPhone: 'subtitle', cell: (timer) => <ProjectName timer={timer} /> },
    { head: 'Date & Time', width: 152, cell: (timer) => <TimerDate timer={timer} /> },
    { head: 'User', width: 56, cell: (timer) => <TimerPerson timer={timer} showsBots /> },
    {
      head: 'Unbilled',
      width: 92,
      kind: 'number',
      onPhone: 'fact',
      cell: ({ is_billable, invoice_time_rounded, client_rate }) =>
        !is_billable && (
          <Money
            amount={(invoice_time_rounded ?? 0) * (client_rate ?? 0)}
            kind="clientRate"
            className="text-danger-ink"
          />
        ),
    },
    { head: 'Time', width: 112, kind: 'number', cell: (timer) => <Hours timer={timer} /> },
    { head: 'Task', width: 156, grows: true, onPhone: 'title', cell: (timer) => <TaskTitle timer={timer} /> },
    {
      head: 'Note',
      width: 156,
      grows: true,
      onPhone: 'line',
      cell: ({ notes, invoice_notes }) =>
        (notes || invoice_notes) && (
          <>
            <FormattedNote note={notes} />
            <FormattedNote note={invoice_notes} />
          </>
        ),
    },
    {
      head: 'Action',
      width: 112,
      kind: 'controls',
      onPhone: 'end',
      cell: (timer) => <ReviewButton timer={timer} onReview={onReview} />,
    },
  ];
}

interface TimerProps {
  readonly timer: Timer;
}

/** What the client pays, and below it what the person gets. */
function Costs({ timer }: TimerProps) {
  const clientRate = timer.client_rate ?? 0;
  const userRate = timer.user_rate ?? timer.user?.default_user_rate ?? 0;
  return (
    <>
      <Money
        amount={costAtRate(timer.invoice_time, clientRate)}
        rate={clientRate}
        kind="clientRate"
        format="plain"
        className={clientRate > 0 ? 'text-success-ink' : 'text-danger-ink'}
      />
      <small className={userRate * timer.duration > 0 ? '' : 'text-danger-ink'}>
        <Money amount={costAtRate(timer.invoice_time, userRate)} rate={userRate} kind="workerRate" format="plain" />
      </small>
    </>
  );
}

/** As tracked, and below it as invoiced where that differs. */
function Hours({ timer: { duration, invoice_duration, invoice_time_rounded } }: TimerProps) {
  const hours = timeToHours(duration);
  const invoicedHours = invoice_duration === null ? hours : timeToHours(invoice_duration);
  return (
    <>
      {timeToString(duration)} ({invoice_time_rounded ?? 0})
      {invoicedHours !== hours && <small className="text-danger-ink">{invoicedHours}</small>}
    </>
  );
}

function ProjectName({ timer }: TimerProps) {
  const client = useClient(timer.client_id);
  const listed = useProject(timer.project_id);
  if (!timer.project_id) return <span className="text-danger-ink">No Project</span>;
  const project = listed ?? { name: timer.project_name ?? '', client_color: null };
  return (
    <>
      {client && (
        <span className="flex items-center gap-1.5 md:mb-1">
          <ClientMark color={client.color} isRound />
          <span className="truncate">{client.name}</span>
        </span>
      )}
      <ProjectBadge
        project={{ ...project, client_color: client?.color || project.client_color }}
        showName
        nameClassName="text-ink-3"
      />
    </>
  );
}

/** Leads to the task where tasks can be shown. */
function TaskTitle({ timer: { task_id, task_title, task_fixed_price } }: TimerProps) {
  const { openView } = useAppContext();
  const { hasView } = usePlaces();
  return (
    <>
      {task_id && hasView('task') ? (
        <button
          type="button"
          className="text-left text-primary-ink hover:underline"
          onClick={() => openView('task', task_id, 'standalone')}
        >
          {task_title}
        </button>
      ) : (
        task_title || <NoTask />
      )}
      {task_fixed_price ? (
        <>
          {' '}
          <span className="tlm-badge badge-primary">
            Fixed <Money amount={task_fixed_price} kind="clientRate" format="localShort" />
          </span>
        </>
      ) : null}
    </>
  );
}
