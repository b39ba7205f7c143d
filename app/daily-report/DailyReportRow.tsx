import { memo, type MouseEvent, type Ref } from 'react';
import { Checkbox } from '#components/forms/Checkbox.tsx';
import { HoverTooltip } from '#components/overlay/HoverTooltip.tsx';
import { PRESENTATION_MASK } from '#components/presentation/usePresentationMode.ts';
import { TimerDateCell } from '#components/reports/TimerDateCell.tsx';
import { TimerPersonCell } from '#components/reports/TimerPersonCell.tsx';
import { FormattedNote } from '#components/timers/FormattedNote.tsx';
import { timeToDecimal, timeToString } from '#core/lib/durations.ts';
import { totalToDecimal } from '#core/lib/money.ts';
import type { Timer } from '#core/records/timer.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { earnedBy } from './earnings.ts';

interface DailyReportRowProps {
  readonly ref?: Ref<HTMLTableRowElement>;
  readonly index: number;
  readonly timer: Timer;
  readonly isSelected: boolean;
  readonly hidesRates: boolean;
  readonly onSelect: (id: Timer['id'], isSelected: boolean) => void;
  readonly onOpen: (timer: Timer) => void;
}

export const DailyReportRow = memo(function DailyReportRow({
  ref,
  index,
  timer,
  isSelected,
  hidesRates,
  onSelect,
  onOpen,
}: DailyReportRowProps) {
  const { id, duration, invoice_duration, reviewed_at } = timer;
  const rate = timer.user_rate ?? 0;
  const show = (dollars: number) => (hidesRates ? PRESENTATION_MASK : totalToDecimal(dollars));

  /** The row stands for its button, but for links; and whoever misses the checkbox means it. */
  const open = ({ target }: MouseEvent) => {
    if (!(target as Element).closest('a, td:first-child')) onOpen(timer);
  };
  return (
    // The keys go to the button with the number.
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events, jsx-a11y/no-noninteractive-element-interactions
    <tr ref={ref} data-index={index} aria-rowindex={index + 2} className="cursor-pointer" onClick={open}>
      <td className="cursor-default">
        <Checkbox
          aria-label={`Select ${id}`}
          checked={isSelected}
          onChange={(event) => onSelect(id, event.target.checked)}
        />
      </td>
      <td>
        <button type="button" className="tlm-badge tlm-target" aria-label={`Edit timer ${id}`}>
          {id}
        </button>
        {reviewed_at && (
          <HoverTooltip text={`Reviewed at ${reviewed_at}`} className="mt-1 block text-11 text-success-ink">
            ✓ reviewed
          </HoverTooltip>
        )}
      </td>
      <td className="is-num">
        <span className={rate * duration > 0 ? 'text-ink-2' : 'text-danger-ink'}>{show(earnedBy(timer))}</span>
        <small>
          <span className="tlm-badge h-4">{show(rate)}</span>
        </small>
      </td>
      <ProjectCell timer={timer} />
      <TimerDateCell timer={timer} />
      <TimerPersonCell timer={timer} />
      <td className="is-num">
        {timeToString(duration)} ({timeToDecimal(duration)})
        {invoice_duration !== null && invoice_duration !== duration && (
          <small className="text-danger-ink">{timeToString(invoice_duration)}</small>
        )}
      </td>
      <td className="break-words">{timer.task_title}</td>
      <td>
        <FormattedNote note={timer.notes} />
      </td>
    </tr>
  );
});

function ProjectCell({ timer }: Pick<DailyReportRowProps, 'timer'>) {
  const project = useSelect('projects', (projects) => projects.find(({ id }) => id === timer.project_id));
  const client = useSelect('clients', (clients) => clients.find(({ id }) => id === timer.client_id));
  if (!timer.project_id) return <td className="text-danger-ink">No Project</td>;
  return (
    <td className="break-words">
      <small>{client?.name ?? timer.client_name}</small>
      {project?.name ?? timer.project_name}
    </td>
  );
}
