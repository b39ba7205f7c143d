import { getNumericStatus } from '#core/lib/statuses.ts';
import { getNumericPriority } from '#core/lib/taskOrder.ts';
import type { Call } from '../../call.ts';
import { todayOf } from '../../zones.ts';
import { dueDay } from './dueDay.ts';
import { lastActivity } from './lastActivity.ts';
import type { TaskRow } from './taskRecords.ts';
import { projectOf } from './taskRooms.ts';

type Reader = Pick<Call, 'records' | 'me' | 'clock'>;
/** What tasks are compared by. A task without it comes last in either direction. */
type Key = (task: TaskRow, call: Reader) => string | number | undefined;

const KEYS: Readonly<Record<string, Key>> = {
  priority: (task, call) => urgency(task, todayOf(call)),
  'sort-user': (task, { records }) => {
    const links = records.taskUsers.filter((link) => link.task_id === task.id && link.role === 'assigned');
    const names = links.map((link) => records.companyUsers.find(({ id }) => id === link.company_user_id)!.name);
    return names.sort()[0];
  },
  created_at: (task) => task.created_at,
  updated_at: (task) => task.updated_at,
  status: (task) => getNumericStatus(task.status),
  status_updated: (task) => task.changed_status_at ?? task.created_at,
  due_date: dueDay,
  project: (task, { records }) => projectOf(task, records).project?.name,
  activity: (task, call) => lastActivity(task, call).at,
};

/** Orders tasks by a key of the lists; newest first when it is none. Equal ones go by their due date. */
export function sortTasks(tasks: readonly TaskRow[], sort: unknown, direction: unknown, call: Reader): TaskRow[] {
  const key = KEYS[String(sort)];
  if (!key) return sortTasks(tasks, 'created_at', 'desc', call);
  const sign = direction === 'desc' ? -1 : 1;
  const keys = new Map(tasks.map((task) => [task, key(task, call)]));
  return tasks.toSorted((a, b) => {
    const [one, other] = [keys.get(a), keys.get(b)];
    if (one === undefined || other === undefined) return Number(one === undefined) - Number(other === undefined);
    if (one !== other) return one < other ? -sign : sign;
    return (dueDay(a) ?? '9999').localeCompare(dueDay(b) ?? '9999');
  });
}

/** The lower, the more urgent: by priority, yet what is due or overdue comes near the top. */
function urgency(task: TaskRow, today: string): number {
  const days = (Date.parse(dueDay(task) ?? '9999-12-31') - Date.parse(today)) / 86_400_000;
  const byDate = days < 0 ? 7 : days <= 1 ? 6 - days : 0;
  return -Math.max(getNumericPriority(task.priority), byDate);
}
