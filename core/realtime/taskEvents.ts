/*
 * Turns live events about tasks and their members into changes of the store, and answers a notice
 * for those who should be told. The exported table is keyed by the event's kind, and the chosen
 * handler gets the store, the event and the signed-in person. Two lists in the event do separate
 * jobs: `users_list` gates many of the state changes, `users_to_notify` gates the notice, so a
 * person can get one without the other. Records inside an event pass through `readRecord` before
 * they enter the store.
 */
import { present } from '../lib/clock.ts';
import { sameId } from '../lib/sameId.ts';
import type { Notification } from '../records/chat.ts';
import { record, withoutStandIns } from '../records/record.ts';
import { task, type TaskUser, taskUser } from '../records/task.ts';
import type { ListedTask } from '../store/state.ts';
import { forgetTask } from '../tasks/forgetTask.ts';
import { withOwnMarks } from '../tasks/ownMarks.ts';
import { patchTask } from '../tasks/patchTask.ts';
import { statusOfNewTask } from '../tasks/statusOfNewTask.ts';
import { readRecord, type EventHandler, type EventHandlers } from './eventHandler.ts';
import type { ChatEvent } from './events.ts';
import { eventNotice } from './notices.ts';
import { isAmong } from './person.ts';

/** Tells those whom the event names, and changes nothing. */
const notify: EventHandler = (_store, event, me) =>
  isAmong(event.users_to_notify, me) ? eventNotice(event) : undefined;

/**
 * The activity row is added for whoever receives the event; only the notice depends on
 * `users_to_notify`.
 */
const noteAssignment: EventHandler = (store, event, me) => {
  store.addItem('notifications', activityRow(event));
  return notify(store, event, me);
};

/** Needs no id: the list finds it by its task and person. */
const membership = record<TaskUser>({ ...taskUser.fields, id: 0 });

/** What happens to tasks and to the people on them. */
export const taskEvents: EventHandlers = {
  ASSIGNED_TASK: noteAssignment,
  UNASSIGNED_TASK: noteAssignment,
  TASK_COMPLETED: notify,
  TASK_TURNED_IN: notify,
  TASK_CLOSED: notify,
  TASK_DELETED: notify,
  DUE_DATE_ADDED: notify,
  DUE_DATE_UPDATED: notify,
  DUE_DATE_REMOVED: notify,
  TASK_STATUS_CHANGED_ANY: notify,

  VAULT_ACCESS_REQUEST(store, event, me) {
    if (!isAmong(event.users_list, me)) return undefined;
    store.setItem('newVaultRequest', { timestamp: present() });
    return notify(store, event, me);
  },

  NEW_TASK(store, event, me) {
    const sent = readRecord(task, event, event.new_task);
    const created: ListedTask = { ...sent, status: statusOfNewTask(store, sent.project_id), deleted_at: null };
    // The list in the store is touched only when the task belongs to the project that is open.
    if (sameId(created.project_id, store.now().selectedProject?.id)) {
      store.setItemFn('tasks', (tasks) => withNewTask(tasks, created));
    }
    // The creator gets neither the `newTask` mark nor an activity row, but the step above still
    // confirms their unconfirmed row.
    if (!sameId(event.user?.id, me.userId) && isAmong(event.users_list, me)) {
      store.setItem('newTask', { taskId: created.id });
      store.addItem('notifications', activityRow(event));
    }
    return notify(store, event, me);
  },

  UPDATE_TASK(store, event, me) {
    // What the person does in this window is known. From another window or machine, it is news.
    const isKnown = sameId(event.company_user_id, me.companyUserId) && document.hasFocus();
    // Skips the echo of one's own change while this window has focus. The same event does apply in
    // a second, unfocused window of that person.
    if (!isAmong(event.users_list, me) || isKnown) return;
    const changed = readRecord(task, event, event.updated_task);
    patchTask(store, changed.id, changed);
    if (event.action === 'taken_back') forgetTask(store, changed.id);
    store.setItem('lastSocketTaskUpdate', { taskId: changed.id, timestamp: present() });
  },

  TASK_USER(store, event, me) {
    const changed = readRecord(membership, event, event.task_user);
    if (event.task_id && sameId(event.company_user_id, me.companyUserId)) {
      store.setItem('newTask', { taskId: event.task_id });
    }
    // The row is looked up by the ids on the event itself, not by those in the record read from
    // it.
    store.setItemFn('taskUsers', (taskUsers) => {
      const at = taskUsers.findIndex((row) => isSameMembership(row, event));
      // This must return before `with` below: `with(-1)` counts from the end and would overwrite
      // the last membership.
      if (at < 0) return [changed, ...taskUsers];
      // The known row is spread first, so it keeps its value for each key that the incoming part
      // lacks.
      const [row] = withOwnMarks([{ ...taskUsers[at], ...withoutStandIns(changed) }]);
      return taskUsers.with(at, row!);
    });
  },

  DELETE_TASK_USER(store, event, me) {
    if (!isAmong(event.users_list, me)) return;
    const gone = readRecord(membership, event, event.task_user);
    store.setItemFn('taskUsers', (taskUsers) => taskUsers.filter((row) => !isSameMembership(row, gone)));
    // Others only lose the membership row. The list of tasks shrinks just for the person who was
    // removed.
    if (!sameId(gone.user?.id, me.userId)) return;
    /** What is on offer is so for them, too. */
    const staysListed = ({ owner, status }: ListedTask) => sameId(owner, me.companyUserId) || status === 'available';
    // Drops the one task they were taken off, unless they own it or its status is 'available'.
    store.setItemFn('tasks', (tasks) => tasks.filter((row) => !sameId(row.id, gone.task_id) || staysListed(row)));
  },
};

/** Puts a new task first, or in the place where the list already shows it unconfirmed. */
function withNewTask(tasks: readonly ListedTask[], task: ListedTask): readonly ListedTask[] {
  // By its id first: two unconfirmed tasks may have the same title.
  const known = tasks.findIndex((other) => sameId(other.id, task.id));
  // Say the list shows an unconfirmed "Logo" of project 3 at index 0 and task 90, "Logo" of
  // project 3, arrives. No id matches, so title and project find index 0 and the task takes that
  // place. If the event comes again, id 90 matches a confirmed row and the same list is returned,
  // without a duplicate.
  const at =
    known >= 0
      ? known
      : tasks.findIndex(
          (other) => other._optimistic && other.title === task.title && sameId(other.project_id, task.project_id),
        );
  if (at < 0) return [task, ...tasks];
  return tasks[at]?._optimistic ? tasks.with(at, task) : tasks;
}

/**
 * Both ids must agree, since one person can be on several tasks and one task can have several
 * people.
 */
function isSameMembership(
  one: Pick<TaskUser, 'task_id' | 'company_user_id'>,
  other: Pick<ChatEvent, 'task_id' | 'company_user_id'>,
): boolean {
  return sameId(one.task_id, other.task_id) && sameId(one.company_user_id, other.company_user_id);
}

/**
 * The row borrows the task's id as its own, so rows about the same task share an id. Its type is
 * 'task_updated' whatever the kind of event, and a message that is no string becomes empty.
 */
function activityRow(event: ChatEvent): Notification {
  return {
    id: event.task_id ?? '',
    task_id: event.task_id ?? '',
    company_user_id: event.company_user_id ?? 0,
    created_at: event.createdAt ?? '',
    updated_at: event.createdAt,
    is_support: 0,
    message: typeof event.message === 'string' ? event.message : '',
    type: 'task_updated',
    task_title: event.title ?? '',
    unread: true,
    timestamp: present(),
  };
}
