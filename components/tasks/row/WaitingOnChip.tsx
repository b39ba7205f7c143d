/*
 * Shows a short chip with the name and the days, and the full sentence with the note in its
 * tooltip.
 */
import { Clock } from 'lucide-react';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { daysSince } from '../waitingOn/describeBlocker.ts';

/** Whom a task waits for, and for how long; nothing while it waits for nobody. */
export function WaitingOnChip({ taskId }: { readonly taskId: Task['id'] }) {
  const blocker = useSelect('taskBlockers', (blockers) => blockers[taskId]);
  if (!blocker) return null;
  // With `||` an empty name falls through to the label as well, and an empty label to "someone".
  const name = blocker.blocker_user?.name || blocker.blocker_label || 'someone';
  const days = daysSince(blocker.waiting_since);
  // One day gives " · 1 day" and three give " · 3 days"; on the first day, at 0, the time is left
  // out here and in the chip.
  const wait = days > 0 ? ` · ${days} ${days === 1 ? 'day' : 'days'}` : '';
  const note = blocker.note ? ` — ${blocker.note}` : '';
  return (
    <HoverTooltip text={`Waiting on ${name}${wait}${note}`} className="tlm-badge badge-warning flex-none">
      <Clock className="tlm-i tlm-i-12" aria-label="Waiting on" />
      <span className="max-w-[110px] truncate">{name}</span>
      {days > 0 && ` · ${days}d`}
    </HoverTooltip>
  );
}
