import type { PaidTask, WorkerPayout } from '#core/records/moneyReports.ts';

/** A worker, or one of their tasks below them. */
export type PayoutRow =
  | (WorkerPayout & { readonly id: string; readonly isOpen: boolean })
  | { readonly id: string; readonly task: PaidTask };

/** The workers in their order. Those whose id is `opened` are followed by their tasks. */
export function payoutRows(
  workers: readonly WorkerPayout[],
  opened: ReadonlySet<WorkerPayout['company_user_id']>,
): readonly PayoutRow[] {
  return workers.flatMap((worker): PayoutRow[] => {
    const isOpen = opened.has(worker.company_user_id);
    const row = { ...worker, id: `worker ${worker.company_user_id}`, isOpen };
    return isOpen ? [row, ...worker.tasks.map((task) => ({ id: task.id, task }))] : [row];
  });
}
