import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { WaitingOnClient } from '#core/records/financeSignals.ts';

/** Where a client's task belongs: the client, and the project, or what the task is called where it has none. */
export const taskPlace = ({ client, task }: Pick<WaitingOnClient, 'client' | 'task'>) =>
  formatClientProjectTitle(client?.name || 'No client', task.project || task.title, ' — ');
