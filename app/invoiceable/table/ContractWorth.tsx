/*
 * Shows what one contract group comes to: its worth with the count of its timers, its cost and its
 * profit, and below them the tasks that the timers name. The sums arrive ready-made in the group,
 * so only the profit and the task list are worked out here. Worth is greyed once the contract and
 * its timers are all invoiced.
 */
import { useMemo } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { counted } from '#core/lib/counted.ts';
import { coveredTasks } from './coveredTasks.ts';
import type { ContractGroup } from './groupTimersByContract.ts';
import { isFullyInvoiced } from './invoiceableRow.ts';

/**
 * Of 11 tasks the first 8 are listed and a last line counts the other 3. With exactly 8 that line
 * is left out.
 */
const MOST_TASKS = 8;

/** What a contract brings, and which tasks its time went into. */
export function ContractWorth({ group }: { readonly group: ContractGroup }) {
  const { worth, timers, cost } = group;
  // Worked out again only when the group brings another array of timers, not when its sums alone
  // change.
  const tasks = useMemo(() => coveredTasks(timers), [timers]);
  // Negative when the workers cost more than the contract brings: a worth of 90 and a cost of 120
  // give -30, in the danger colour. Zero still counts as success.
  const profit = worth - cost;
  return (
    <>
      <span className="flex flex-wrap items-baseline gap-x-4 whitespace-nowrap">
        <span>
          <Money
            amount={worth}
            kind="clientRate"
            format="local"
            className={`text-14 font-semibold ${isFullyInvoiced(group) ? 'text-ink-3' : 'text-success-ink'}`}
          />{' '}
          <span className="text-ink-3">({counted(timers.length, 'timer')})</span>
        </span>
        <span>
          Cost: <Money amount={cost} kind="workerRate" format="plain" />
        </span>
        <span>
          Profit:{' '}
          <Money
            amount={profit}
            kind="profit"
            format="plain"
            className={profit < 0 ? 'text-danger-ink' : 'text-success-ink'}
          />
        </span>
      </span>
      {tasks.length > 0 && (
        <span className="mt-0.5 flex gap-3 text-11 max-md:hidden">
          <span className="font-medium text-ink-3">Covers</span>
          <ul className="min-w-0">
            {tasks.slice(0, MOST_TASKS).map(({ title, notes }) => (
              <li key={title} className="truncate" title={notes || undefined}>
                • {title} {notes && <span className="text-ink-3">— {notes}</span>}
              </li>
            ))}
            {tasks.length > MOST_TASKS && <li>+{counted(tasks.length - MOST_TASKS, 'more task')}</li>}
          </ul>
        </span>
      )}
    </>
  );
}
