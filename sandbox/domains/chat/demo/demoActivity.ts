import type { Days } from '../../../daysFrom.ts';
import { taskId, who } from '../../../demoIds.ts';
import type { MessageRow } from '../chatRecords.ts';
import { messageRows } from '../messageRows.ts';

const { mara, priya, theo } = who;

/** Changes of tasks, as their chats and the activity list tell them. */
export function demoActivity(days: Days): MessageRow[] {
  const changes: readonly (readonly [task: number, at: string, by: number, message: string])[] = [
    [55, days.at(-4, '08:30'), theo, 'Theo Okafor changed the status to On Staging'],
    [33, days.at(-3, '08:30'), priya, 'Priya Nair changed the status to Reviewed'],
    [36, days.at(-2, '08:30'), theo, 'Theo Okafor changed the status to On Staging'],
    [56, days.at(-2, '08:30'), theo, 'Theo Okafor changed the status to Reopened'],
    [20, days.at(-1, '08:30'), mara, 'Mara Lindqvist changed the status to Reopened'],
    [21, days.at(-1, '08:30'), theo, 'Theo Okafor changed the status to On Staging'],
    [51, days.at(-1, '08:30'), priya, 'Priya Nair changed the status to Reviewed'],
    [14, days.at(-1, '09:05'), theo, 'Theo Okafor claimed the task'],
    [2, days.ago(4 * 3600), theo, 'Theo Okafor changed the estimate to 24 hours'],
  ];
  return changes.flatMap(([task, at, by, message], index) =>
    messageRows({ chat_type: 'task', chat_id: taskId(task) }, 0, 901 + index, [
      [at, by, message, { type: 'task_updated' }],
    ]),
  );
}
