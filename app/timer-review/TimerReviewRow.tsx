import { Check } from 'lucide-react';
import { memo, useState } from 'react';
import { ClientMark } from '#components/clients/ClientMark.tsx';
import { useClient } from '#components/clients/useClient.ts';
import { Money } from '#components/presentation/Money.tsx';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { TimerDateCell } from '#components/reports/TimerDateCell.tsx';
import { TimerPersonCell } from '#components/reports/TimerPersonCell.tsx';
import { TimerRow, type TimerRowProps } from '#components/reports/TimerRow.tsx';
import { FormattedNote } from '#components/timers/notes/FormattedNote.tsx';
import { timerSubject } from '#components/timers/timerSubject.ts';
import { timeToHours, timeToString } from '#core/lib/durations.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { costAtRate } from './costAtRate.ts';
import { MOVE_TARGET } from './MoveBar.tsx';

interface TimerReviewRowProps extends TimerRowProps {
  /** Whether the bar that moves selected timers is there. */
  readonly isMovable: boolean;
  readonly onReview: (timer: Timer) => Promise<void>;
}

/** A timer under review. */
export const TimerReviewRow = memo(function TimerReviewRow(props: TimerReviewRowProps) {
  const { isMovable, onReview, ...row } = props;
  const { timer, isSelected } = row;
  const { duration, invoice_duration, invoice_time_rounded } = timer;
  const clientRate = timer.client_rate ?? 0;
  const userRate = timer.user_rate ?? timer.user?.default_user_rate ?? 0;
  const hours = timeToHours(duration);
  const invoicedHours = invoice_duration === null ? hours : timeToHours(invoice_duration);

  const marks = (
    <>
      {timer.is_paid && <small className="text-success-ink">Paid</small>}
      {timer.exported_at && <small className="text-danger-ink">Exported</small>}
    </>
  );
  // From the keyboard the way to the bar would lead through all rows above.
  const wayToBar = isSelected && isMovable && (
    <button
      type="button"
      className="tlm-btn btn-secondary absolute z-1 not-focus:sr-only"
      onClick={() => document.getElementById(MOVE_TARGET)?.focus()}
    >
      Move selected
    </button>
  );
  return (
    <TimerRow {...row} afterCheckbox={wayToBar} marks={marks}>
      <td className="is-num">
        <Money
          amount={costAtRate(timer.invoice_time, clientRate)}
          rate={clientRate}
          kind="clientRate"
          format="plain"
          className={clientRate > 0 ? 'text-success-ink' : 'text-danger-ink'}
        />
        <small className={userRate * duration > 0 ? '' : 'text-danger-ink'}>
          <Money amount={costAtRate(timer.invoice_time, userRate)} rate={userRate} kind="workerRate" format="plain" />
        </small>
      </td>
      <ProjectCell timer={timer} />
      <TimerDateCell timer={timer} />
      <TimerPersonCell timer={timer} showsBots />
      <td className="is-num text-danger-ink">
        {!timer.is_billable && <Money amount={(invoice_time_rounded ?? 0) * clientRate} kind="clientRate" />}
      </td>
      <td className="is-num">
        {timeToString(duration)} ({invoice_time_rounded ?? 0})
        {invoicedHours !== hours && <small className="text-danger-ink">{invoicedHours}</small>}
      </td>
      <td className="wrap-anywhere">
        <TaskTitle timer={timer} />
        {timer.task_fixed_price ? (
          <span className="tlm-badge badge-primary ml-1.5">
            Fixed <Money amount={timer.task_fixed_price} kind="clientRate" format="localShort" />
          </span>
        ) : null}
      </td>
      <td>
        <FormattedNote note={timer.notes} />
        <FormattedNote note={timer.invoice_notes} />
      </td>
      <td className="cursor-default">
        <ReviewButton timer={timer} onReview={() => onReview(timer)} />
      </td>
    </TimerRow>
  );
});

interface TimerProps {
  readonly timer: Timer;
}

function ProjectCell({ timer }: TimerProps) {
  const client = useClient(timer.client_id);
  const listed = useProject(timer.project_id);
  if (!timer.project_id) return <td className="text-danger-ink">No Project</td>;
  const project = listed ?? { name: timer.project_name ?? '', client_color: null };
  return (
    <td>
      {client && (
        <span className="mb-1 flex items-center gap-1.5">
          <ClientMark color={client.color} isRound />
          <span className="truncate">{client.name}</span>
        </span>
      )}
      <ProjectBadge
        project={{ ...project, client_color: client?.color || project.client_color }}
        showName
        nameClassName="text-ink-3"
      />
    </td>
  );
}

/** Leads to the task where tasks can be shown. */
function TaskTitle({ timer: { task_id, task_title } }: TimerProps) {
  const { openView } = useAppContext();
  const { hasView } = usePlaces();
  if (!task_id || !hasView('task')) return task_title;
  return (
    <button
      type="button"
      className="text-left text-primary-ink hover:underline"
      onClick={() => openView('task', task_id, 'standalone')}
    >
      {task_title}
    </button>
  );
}

interface ReviewButtonProps extends TimerProps {
  readonly onReview: () => Promise<void>;
}

function ReviewButton({ timer, onReview }: ReviewButtonProps) {
  const isReviewed = Boolean(timer.reviewed_by_company_user_id);
  const state = isReviewed ? 'Reviewed' : 'Review';
  const [isSaving, setIsSaving] = useState(false);

  async function review() {
    if (isSaving) return;
    setIsSaving(true);
    await onReview();
    setIsSaving(false);
  }
  return (
    <button
      type="button"
      className={`tlm-btn btn-sm ${isReviewed ? 'btn-ghost text-success-ink' : 'btn-secondary'}`}
      aria-label={rowLabel(state, timerSubject(timer))}
      aria-busy={isSaving}
      // The second half of a double click would take the review away again.
      onClick={(event) => event.detail < 2 && void review()}
    >
      {isReviewed && <Check className="tlm-i tlm-i-14" />}
      {state}
    </button>
  );
}
