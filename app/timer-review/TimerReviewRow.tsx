import { Check } from 'lucide-react';
import { memo, useState, type MouseEvent, type Ref } from 'react';
import { ClientMark } from '#components/clients/ClientMark.tsx';
import { Checkbox } from '#components/forms/Checkbox.tsx';
import { PRESENTATION_MASK } from '#components/presentation/usePresentationMode.ts';
import { type BadgeProject, ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { TimerDateCell } from '#components/reports/TimerDateCell.tsx';
import { TimerPersonCell } from '#components/reports/TimerPersonCell.tsx';
import { FormattedNote } from '#components/timers/FormattedNote.tsx';
import { timeToHours, timeToString } from '#core/lib/durations.ts';
import { totalToDecimal } from '#core/lib/money.ts';
import type { Client } from '#core/records/client.ts';
import type { Timer } from '#core/records/timer.ts';
import { costAtRate } from './amounts.ts';
import { MOVE_TARGET } from './MoveBar.tsx';

interface TimerReviewRowProps {
  readonly ref?: Ref<HTMLTableRowElement>;
  /** Its place in the whole table, which draws only what is in view. */
  readonly index: number;
  readonly timer: Timer;
  readonly client: Pick<Client, 'name' | 'color'> | undefined;
  readonly project: BadgeProject | undefined;
  readonly isSelected: boolean;
  /** Whether the bar that moves selected timers is there. */
  readonly isMovable: boolean;
  readonly hidesClientRates: boolean;
  readonly hidesWorkerRates: boolean;
  /** These stay the same functions, or every row would be drawn at each change. */
  readonly onSelect: (id: Timer['id'], isSelected: boolean) => void;
  readonly onOpen: (timer: Timer) => void;
  readonly onReview: (timer: Timer) => Promise<void>;
  /** None where tasks cannot be shown. */
  readonly onOpenTask: ((id: string) => void) | undefined;
}

/** A click opens the timer, but not one on a control or link, nor beside the checkbox or the review button. */
const isOnControl = ({ target }: MouseEvent) =>
  (target as Element).closest('a, button, td:first-child, td:last-child') !== null;

/** A timer under review. */
export const TimerReviewRow = memo(function TimerReviewRow(props: TimerReviewRowProps) {
  const { ref, index, timer, client, project, isSelected, isMovable, onSelect, onOpen, onReview, onOpenTask } = props;
  const { hidesClientRates, hidesWorkerRates } = props;
  const [isSaving, setIsSaving] = useState(false);
  const { id, task_id, task_title, task_fixed_price, duration, invoice_duration, invoice_time_rounded } = timer;
  const clientRate = timer.client_rate ?? 0;
  const userRate = timer.user_rate ?? timer.user?.default_user_rate ?? 0;
  const hours = timeToHours(duration);
  const invoicedHours = invoice_duration === null ? hours : timeToHours(invoice_duration);
  const isReviewed = Boolean(timer.reviewed_by_company_user_id);

  async function review() {
    if (isSaving) return;
    setIsSaving(true);
    await onReview(timer);
    setIsSaving(false);
  }

  return (
    // From the keyboard the timer is opened with the button on its id.
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events, jsx-a11y/no-noninteractive-element-interactions
    <tr
      ref={ref}
      data-index={index}
      aria-rowindex={index + 2}
      className="cursor-pointer"
      onClick={(event) => !isOnControl(event) && onOpen(timer)}
    >
      <td className="cursor-default">
        <Checkbox
          aria-label={`Select timer ${id}`}
          checked={isSelected}
          onChange={(event) => onSelect(id, event.target.checked)}
        />
        {isSelected && isMovable && (
          // From the keyboard the way to the bar would lead through all rows above.
          <button
            type="button"
            className="tlm-btn btn-secondary absolute z-1 not-focus:sr-only"
            onClick={() => document.getElementById(MOVE_TARGET)?.focus()}
          >
            Move selected
          </button>
        )}
      </td>
      <td>
        <button
          type="button"
          className="tlm-badge tlm-target"
          aria-label={`Edit timer ${id}`}
          onClick={() => onOpen(timer)}
        >
          {id}
        </button>
        {timer.is_paid && <small className="text-success-ink">Paid</small>}
        {timer.exported_at && <small className="text-danger-ink">Exported</small>}
      </td>
      <td className="tlm-num whitespace-nowrap">
        <span className={clientRate > 0 ? 'text-success-ink' : 'text-danger-ink'}>
          {hidesClientRates ? PRESENTATION_MASK : costAtRate(timer.invoice_time, clientRate)}
        </span>
        <small className={userRate * duration > 0 ? '' : 'text-danger-ink'}>
          {hidesWorkerRates ? PRESENTATION_MASK : costAtRate(timer.invoice_time, userRate)}
        </small>
      </td>
      <td>
        {project ? (
          <>
            {client && (
              <span className="mb-1 flex items-center gap-1.5">
                <ClientMark color={client.color} isRound />
                <span className="truncate">{client.name}</span>
              </span>
            )}
            <ProjectBadge
              project={{ ...project, client_color: client?.color || project.client_color || null }}
              showName
              nameClassName="text-ink-3"
            />
          </>
        ) : (
          <span className="text-danger-ink">No Project</span>
        )}
      </td>
      <TimerDateCell timer={timer} />
      <TimerPersonCell timer={timer} showsBots />
      <td className="is-num text-danger-ink">
        {!timer.is_billable &&
          (hidesClientRates ? PRESENTATION_MASK : totalToDecimal((invoice_time_rounded ?? 0) * clientRate))}
      </td>
      <td className="is-num">
        {timeToString(duration)} ({invoice_time_rounded ?? 0})
        {invoicedHours !== hours && <small className="text-danger-ink">{invoicedHours}</small>}
      </td>
      <td className="wrap-anywhere">
        {task_id && onOpenTask ? (
          <button
            type="button"
            className="text-left text-primary-ink hover:underline"
            onClick={() => onOpenTask(task_id)}
          >
            {task_title}
          </button>
        ) : (
          task_title
        )}
        {task_fixed_price && !hidesClientRates ? (
          <span className="tlm-badge badge-primary ml-1.5">Fixed ${task_fixed_price.toLocaleString()}</span>
        ) : null}
      </td>
      <td>
        <FormattedNote note={timer.notes} />
        <FormattedNote note={timer.invoice_notes} />
      </td>
      <td className="cursor-default">
        <button
          type="button"
          className={`tlm-btn btn-sm ${isReviewed ? 'btn-ghost text-success-ink' : 'btn-secondary'}`}
          aria-busy={isSaving}
          // The second half of a double click would take the review away again.
          onClick={(event) => event.detail < 2 && void review()}
        >
          {isReviewed && <Check className="tlm-i tlm-i-14" />}
          {isReviewed ? 'Reviewed' : 'Review'}
        </button>
      </td>
    </tr>
  );
});
