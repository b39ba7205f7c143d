import { sameId } from '../lib/sameId.ts';
import { leavingPlan } from '../planning/leavingPlan.ts';
import type { DayPlan } from '../records/planning.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import type { Task, TaskUser } from '../records/task.ts';
import {
  scheduleTask,
  setTaskLaterAt,
  setTaskNextWorkDay,
  setTaskParkedAt,
  setTaskTodayDismissedOn,
  snoozeTask,
} from '../services/taskPlanning.ts';
import { inOwnTurn } from '../session/inOwnTurn.ts';
import { registerPersonalState } from '../session/personalState.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { changeRow, upsert } from '../store/lists.ts';

/** How somebody plans with a task, on their own row of it. */
type PlanMarks = Pick<TaskUser, 'next_work_day' | 'later_at' | 'parked_at' | 'snooze_until' | 'today_dismissed_on'>;
type Edit = Readonly<Partial<PlanMarks>>;
type Row = Pick<TaskUser, 'id' | 'task_id' | 'company_user_id'>;
type Answer = ServiceResult<{ readonly task_user: TaskUser }>;

interface Pending {
  /** What the server says of the edited marks. */
  readonly saved: Edit;
  /** What the person has changed since, the oldest first. */
  readonly edits: readonly Edit[];
}

/** By the id of the person's own row of a task. */
const pending = new Map<TaskUser['id'], Pending>();
registerPersonalState(() => pending.clear());

const pick = (row: Edit, marks: object) =>
  Object.fromEntries(Object.keys(marks).map((mark) => [mark, row[mark as keyof PlanMarks]])) as Edit;

/** Rows as the server gives them, with what the person has just changed of their own over them. */
export function withOwnMarks(rows: readonly TaskUser[]): readonly TaskUser[] {
  if (pending.size === 0) return rows;
  return rows.map((row) => {
    const known = pending.get(row.id);
    if (!known) return row;
    pending.set(row.id, { ...known, saved: pick(row, known.saved) });
    return Object.assign({}, row, ...known.edits) as TaskUser;
  });
}

/**
 * Changes how the person plans with a task: at once on every view, and on the server, one change after the other. A refusal
 * takes this change back and no newer one; the caller tells of it. Without an own row nothing shows until the server has
 * made one.
 */
async function change(
  store: AppStore,
  taskId: Task['id'],
  own: TaskUser | undefined,
  edit: Edit,
  send: () => Promise<Answer>,
  isMine = true,
  formerPlan?: DayPlan,
): Promise<Answer | ServiceFailure> {
  if (own) {
    const known = pending.get(own.id);
    pending.set(own.id, {
      saved: { ...pick(own, edit), ...known?.saved },
      edits: [...(known?.edits ?? []), edit],
    });
    store.setItemFn('taskUsers', (rows) => changeRow(rows, own.id, () => edit));
  }
  const { next_work_day: day } = edit;
  const request = () => inOwnTurn(`plan of task ${taskId}`, send);
  const answer = await (day === undefined || !isMine
    ? request()
    : leavingPlan(store, String(taskId), day, request, formerPlan));
  const known = own && pending.get(own.id);
  if (!known) {
    if (answer.success) store.setItemFn('taskUsers', (rows) => upsert(rows, answer.task_user));
    return answer;
  }
  const edits = known.edits.filter((other) => other !== edit);
  const saved = answer.success ? pick(answer.task_user, known.saved) : known.saved;
  if (edits.length > 0) pending.set(own.id, { saved, edits });
  else pending.delete(own.id);
  const row = { ...(answer.success && answer.task_user), ...Object.assign({}, saved, ...edits) } as Partial<TaskUser>;
  store.setItemFn('taskUsers', (rows) => changeRow(rows, own.id, () => row));
  return answer;
}

/** The person's own row of a task. */
export function ownRowOf(store: AppStore, taskId: Task['id']): TaskUser | undefined {
  const { taskUsers, userData } = store.now();
  return taskUsers.find((row) => sameId(row.task_id, taskId) && sameId(row.company_user_id, userData?.companyUser.id));
}

/** Plans a task for a day, "YYYY-MM-DD", of the person who asks, who is on it from then on; null takes it off. */
export const planTask = (store: AppStore, taskId: Task['id'], day: string | null) =>
  change(store, taskId, ownRowOf(store, taskId), { next_work_day: day }, () => scheduleTask(taskId, day));

/** Hides a task until a day. It is on no other day's plan then. */
export const putOffTask = (store: AppStore, taskId: Task['id'], until: string | null) =>
  change(store, taskId, ownRowOf(store, taskId), { snooze_until: until, ...(until && { next_work_day: null }) }, () =>
    snoozeTask(taskId, until),
  );

const REQUESTS = {
  next_work_day: setTaskNextWorkDay,
  parked_at: setTaskParkedAt,
  later_at: setTaskLaterAt,
  today_dismissed_on: setTaskTodayDismissedOn,
};

/**
 * Sets one mark on a row that is there, or clears it with null. Where that undoes a step, `formerPlan` is the person's plan
 * before it, and the task goes back to its place there.
 */
export function markTask(
  store: AppStore,
  row: Row,
  mark: keyof typeof REQUESTS,
  value: string | null,
  formerPlan?: DayPlan,
) {
  const { taskUsers, userData } = store.now();
  const current = taskUsers.find(({ id }) => id === row.id);
  const isMine = sameId(row.company_user_id, userData?.companyUser.id); // owners plan for others, too
  const send = async () => {
    const answer = await REQUESTS[mark](row.id, value);
    return answer.success ? { ...answer, task_user: answer.task_users } : answer;
  };
  return change(store, row.task_id, current, { [mark]: value }, send, isMine, formerPlan);
}
