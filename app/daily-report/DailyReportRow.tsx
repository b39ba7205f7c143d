import { memo } from 'react';
import { useClient } from '#components/clients/useClient.ts';
import { Money } from '#components/presentation/Money.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { TimerDateCell } from '#components/reports/TimerDateCell.tsx';
import { TimerPersonCell } from '#components/reports/TimerPersonCell.tsx';
import { TimerRow, type TimerRowProps } from '#components/reports/TimerRow.tsx';
import { FormattedNote } from '#components/timers/notes/FormattedNote.tsx';
import { timeToDecimal, timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { earnedBy } from './earnings.ts';

export const DailyReportRow = memo(function DailyReportRow(props: TimerRowProps) {
  const { timer } = props;
  const { duration, invoice_duration, reviewed_at } = timer;
  const rate = timer.user_rate ?? 0;
  const review = reviewed_at && (
    <HoverTooltip text={`Reviewed at ${reviewed_at}`} className="mt-1 block text-11 text-success-ink">
      ✓ reviewed
    </HoverTooltip>
  );
  return (
    <TimerRow {...props} marks={review}>
      <td className="is-num">
        <Money
          amount={earnedBy(timer)}
          kind="workerRate"
          className={rate * duration > 0 ? 'text-ink-2' : 'text-danger-ink'}
        />
        <small>
          <Money amount={rate} kind="workerRate" className="tlm-badge h-4" />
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
    </TimerRow>
  );
});

function ProjectCell({ timer }: { readonly timer: Timer }) {
  const project = useProject(timer.project_id);
  const client = useClient(timer.client_id);
  if (!timer.project_id) return <td className="text-danger-ink">No Project</td>;
  return (
    <td className="break-words">
      <small>{client?.name ?? timer.client_name}</small>
      {project?.name ?? timer.project_name}
    </td>
  );
}
