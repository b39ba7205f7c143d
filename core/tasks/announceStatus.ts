import { raisePageEvent } from '../navigation/pageEvents.ts';
import type { Task } from '../records/task.ts';

/** To be called once the server has the status that the person gave to tasks. */
export function announceStatus(changed: readonly Pick<Task, 'id' | 'status'>[]): void {
  raisePageEvent('refresh-nav-counts');
  raisePageEvent('statusChanged', changed);
}
