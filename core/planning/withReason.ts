import type { ListedTask } from '../store/state.ts';

const known = new WeakMap<ListedTask, ListedTask>();

/** A task that says why it is listed. The same record while both are the same, so that its row isn't drawn again. */
export function withReason(task: ListedTask, reason: string): ListedTask {
  const last = known.get(task);
  if (last?._todayReason === reason) return last;
  const shown = { ...task, _todayReason: reason };
  known.set(task, shown);
  return shown;
}
