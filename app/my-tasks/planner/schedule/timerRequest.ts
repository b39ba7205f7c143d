import type { PlanItem } from '#core/planning/resolvePlanItem.ts';
import type { TimeBlock } from '#core/records/planning.ts';

/** What a timer is to be started on. */
export interface TimerRequest {
  /** None for a promise that is no task. */
  readonly taskId: string | undefined;
  readonly projectId: string | null;
  /** Becomes the timer's notes. */
  readonly title: string;
  /** The planned seconds. */
  readonly duration: number;
}

/** The timer for a block, as far as one can be started for what it is planned for. */
export function timerRequestOf(block: TimeBlock, item: PlanItem | undefined): TimerRequest | undefined {
  if (!item || item.kind === 'lead') return undefined;
  const { label = '', startMin, endMin } = block;
  const taskId = item.kind === 'task' ? item.id : (item.task_id ?? undefined);
  return {
    taskId,
    projectId: item.project_id,
    title: label || (taskId ? '' : item.title),
    duration: (endMin - startMin) * 60,
  };
}
