import { ChevronDown, ChevronRight } from 'lucide-react';
import { Money } from '#components/presentation/Money.tsx';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { PaidTask, PayoutTotals } from '#core/records/moneyReports.ts';
import type { Column } from '#ui/lists/column.ts';
import type { PayoutRow } from './payoutRows.ts';

/** What the report tells of each worker and task, with the totals that the server gives below. */
export function payoutColumns(totals: PayoutTotals): readonly Column<PayoutRow>[] {
  return [
    {
      head: 'Worker',
      width: 280,
      grows: true,
      onPhone: 'title',
      cell: (row, open) => ('task' in row ? <TaskName {...row.task} /> : <WorkerName {...row} onToggle={open} />),
      sum: () => 'Total',
    },
    {
      head: 'Tasks',
      width: 120,
      kind: 'number',
      onPhone: 'subtitle',
      cell: (row) => (
        <span className="max-md:pl-5.5">
          {'task' in row ? row.task.approved_at?.slice(0, 10) : <TaskCount count={row.task_count} />}
        </span>
      ),
      sum: () => <TaskCount count={totals.task_count} />,
    },
    {
      head: 'Total payout',
      width: 160,
      kind: 'number',
      onPhone: 'key',
      cell: (row) =>
        'task' in row ? (
          <Payout amount={row.task.payout} />
        ) : (
          <Payout amount={row.total_payout} className="text-13 leading-4 font-semibold" />
        ),
      sum: () => <Payout amount={totals.total_payout} />,
    },
  ];
}

interface PayoutProps {
  readonly amount: number | null;
  readonly className?: string;
}

/** An amount that the server leaves out is none. */
export function Payout({ amount, className }: PayoutProps) {
  return <Money amount={amount ?? 0} kind="workerRate" format="local" className={className} />;
}

/** On phones its column has no head. */
function TaskCount({ count }: { readonly count: number }) {
  return (
    <span>
      {count}
      <span className="md:hidden"> {count === 1 ? 'task' : 'tasks'}</span>
    </span>
  );
}

interface WorkerNameProps {
  readonly worker_name: string | null;
  readonly isOpen: boolean;
  readonly onToggle: () => void;
}

function WorkerName({ worker_name, isOpen, onToggle }: WorkerNameProps) {
  const Arrow = isOpen ? ChevronDown : ChevronRight;
  return (
    <button
      type="button"
      className="tlm-target flex items-start gap-1.5 text-left text-13 leading-4"
      aria-expanded={isOpen}
      onClick={onToggle}
    >
      <Arrow className="tlm-i text-ink-3" />
      <span className="min-w-0 wrap-anywhere">{worker_name}</span>
    </button>
  );
}

function TaskName({ title, project_name }: PaidTask) {
  const project = formatClientProjectTitle('', project_name);
  return (
    <span className="block pl-5.5 font-normal">
      {title}
      {project && <span className="text-ink-3"> — {project}</span>}
    </span>
  );
}
