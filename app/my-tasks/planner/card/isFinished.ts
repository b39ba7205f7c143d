import { isDoneStatus } from '#core/lib/statuses.ts';
import type { PlanItem } from '#core/planning/resolvePlanItem.ts';
import type { StatusRow } from '#core/records/task.ts';

/** Finished tasks stand below all else on their day. */
export const isFinished = (item: PlanItem, statusLists: readonly StatusRow[]): boolean =>
  item.kind === 'task' && isDoneStatus(item.status, statusLists);
