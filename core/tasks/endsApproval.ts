import { readAmount } from '../lib/money.ts';
import { isReopening } from '../lib/statuses.ts';
import type { StatusRow, Task } from '../records/task.ts';
import type { TaskForm } from '../records/taskForm.ts';

/** Whether a change ends the approval of a task's payout: that was given for this amount, and for finished work. */
export function endsApproval(
  task: Pick<Task, 'status' | 'worker_payout_approved' | 'worker_fixed_payout'>,
  { status, worker_fixed_payout, worker_payout_approved }: Partial<TaskForm>,
  statuses: readonly StatusRow[],
): boolean {
  if (!task.worker_payout_approved || worker_payout_approved !== undefined) return false;
  const isOtherAmount =
    worker_fixed_payout !== undefined &&
    (readAmount(String(worker_fixed_payout ?? '')) ?? 0) !== (task.worker_fixed_payout ?? 0);
  return isOtherAmount || (status !== undefined && isReopening(task.status, status, statuses));
}
