import { notify } from '../notify.ts';
import type { Task } from '../records/task.ts';

/** Says that payouts which were approved no longer are. */
export function notifyOfEndedApprovals(tasks: readonly Pick<Task, 'title'>[]): void {
  if (tasks.length === 0) return;
  const title = tasks.length === 1 ? 'Payout no longer approved' : `${tasks.length} payouts no longer approved`;
  notify({ kind: 'news', title, body: tasks.map((task) => task.title).join(', ') });
}
