import { present } from '#core/lib/clock.ts';
import { timeToString } from '#core/lib/durations.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { getInvoiceableTimers } from '#core/services/timerLists.ts';
import { secondsOn } from '#core/timers/secondsOn.ts';

/**
 * Says what of the time of moved tasks is still to be billed at their former project, and whether a timer goes on adding to
 * it there: "2:15 h stay with the former project." Empty when there is nothing to say, or no answer.
 */
export async function findTimeLeft(
  moved: ReadonlySet<Task['id']>,
  former: ReadonlySet<Project['id']>,
): Promise<string> {
  const answer = await getInvoiceableTimers({ project: [...former], anytime: true, show_reviewed: 1 });
  if (!answer.success) return '';
  const left = answer.timers.filter(({ task_id }) => moved.has(task_id ?? ''));
  const now = present();
  const seconds = left.reduce((sum, timer) => sum + (timer.is_billable ? secondsOn(timer, now) : 0), 0);
  const isRunning = left.some(({ status }) => status === 'running');
  const place = former.size > 1 ? 'the former projects' : 'the former project';
  if (seconds < 60) return isRunning ? `A timer still runs at ${place}.` : '';
  const time = timeToString(seconds).replace(/^0/, '');
  return `${time} h stay with ${place}${isRunning ? ', where a timer still runs' : ''}.`;
}
