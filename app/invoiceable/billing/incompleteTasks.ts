import { groupBy } from '#core/lib/groupBy.ts';
import type { Timer } from '#core/records/timer.ts';

type TaskTime = Pick<Timer, 'task_id' | 'task_title' | 'task_status' | 'task_fixed_price'>;

/** What to ask before time on tasks with a fixed price is billed that aren't done; nothing when there is none. */
export function incompleteTasks(
  timers: readonly TaskTime[],
  writePrice: (price: number) => string,
): string | undefined {
  const incomplete = timers.filter(({ task_fixed_price, task_status }) => task_fixed_price && task_status !== 'done');
  if (incomplete.length === 0) return undefined;
  const tasks = Array.from(groupBy(incomplete, ({ task_id }) => task_id).values(), ([first]) => {
    return `"${first!.task_title}" (${writePrice(first!.task_fixed_price!)})`;
  });
  return `${incomplete.length} timer(s) belong to incomplete fixed-price task(s): ${tasks.join(', ')}. Continue?`;
}
