import { Clock } from 'lucide-react';
import { now, readInstant } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** Whom a task waits for, and for how long; nothing while it waits for nobody. */
export function WaitingOnChip({ taskId }: { readonly taskId: Task['id'] }) {
  const blocker = useSelect('taskBlockers', (blockers) => blockers[taskId]);
  if (!blocker) return null;
  const name = blocker.blocker_user?.name || blocker.blocker_label || 'someone';
  const since = readInstant(blocker.waiting_since);
  const days = since ? Math.max(0, now().diff(since, 'day')) : 0;
  const wait = days > 0 ? ` · ${days} ${days === 1 ? 'day' : 'days'}` : '';
  const note = blocker.note ? ` — ${blocker.note}` : '';
  return (
    <HoverTooltip text={`Waiting on ${name}${wait}${note}`} className="tlm-badge badge-warning flex-none">
      <Clock className="tlm-i tlm-i-12" aria-label="Waiting on" />
      {name}
      {days > 0 && ` · ${days}d`}
    </HoverTooltip>
  );
}
