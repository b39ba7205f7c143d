import type { Refusals } from '#core/api/changeMany.ts';
import type { Task } from '#core/records/task.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { groupRefusals } from '../bulk/groupRefusals.ts';

/** Tells which tasks could not be changed, where no list is left to say so. */
export function tellRefusals(refusals: Refusals, tasks: readonly Pick<Task, 'id' | 'title'>[]): void {
  for (const { reason, titles } of groupRefusals(refusals, tasks)) {
    const more = titles.length > 3 ? ` and ${titles.length - 3} more` : '';
    toastError(`${titles.slice(0, 3).join(', ')}${more}: ${reason}`);
  }
}
