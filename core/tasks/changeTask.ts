import { serverNow } from '../lib/time.ts';
import { notify } from '../notify.ts';
import { withoutStandIns } from '../records/record.ts';
import type { Task } from '../records/task.ts';
import { getTaskQuick, type TaskChanges, updateTask } from '../services/tasks.ts';
import { isOwner } from '../session/role.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { addMissing } from '../store/lists.ts';
import { announceStatus } from './announceStatus.ts';
import { endsApproval } from './endsApproval.ts';
import { findKnownTask } from './findKnownTask.ts';
import { forgetTask } from './forgetTask.ts';
import { patchTask, moveSubtasksAlong } from './patchTask.ts';
import { type TaskEdit, taskEdits } from './taskEdits.ts';
import { undoneStep } from './undoneStep.ts';

/** What of an answer belongs to a change of a field that has another name there, or that moves others along. */
const ALONG: Readonly<Record<string, readonly (keyof Task)[]>> = {
  status: ['changed_status_at', 'changed_status_by', 'is_on_hold', 'worker_payout_approved', 'recurrence_active'],
  attachments: ['files'],
  owner: ['owner_data'],
  project_id: ['owner_company_id', 'client_company_id', 'project_contract_id', 'tags'],
};

export const OUTDATED = 'outdated';

/** What an answer confirms of changes. Its other fields may be older than what the person has done since. */
export function confirmedFields(changes: Partial<TaskChanges>, answered: Task): Partial<Task> {
  const sent = withoutStandIns(answered);
  const names = Object.keys(changes).flatMap((name) => [name, ...(ALONG[name] ?? [])]) as (keyof Task)[];
  return Object.fromEntries(names.flatMap((name) => (name in sent ? [[name, sent[name]]] : [])));
}

/**
 * Changes fields of a task: at once on every screen that shows it, and on the server, one change after the other. Only
 * those fields are sent, and only they are taken over from the answer; what it leaves out is as it was shown. A refusal
 * takes this change back and no other; the caller tells of it. `shown` is what the record will hold where that is not what
 * is sent.
 *
 * The server wants tags and files as whole lists. `ofNewest` makes them, with the own change, of the record that it is
 * asked for right before, so that nothing goes which a colleague has added meanwhile. A list that nobody knows is missing
 * there, since an empty one would delete it. Where `ofNewest` gives nothing, the change doesn't fit and is not sent: the
 * failure has the code `OUTDATED`.
 */
export async function changeTask(
  store: AppStore,
  asked: TaskChanges & { readonly id: Task['id'] },
  shown: TaskEdit = {},
  ofNewest?: (newest: Partial<Task>) => Partial<TaskChanges> | undefined,
): ReturnType<typeof updateTask> {
  const changes = withEndedApproval(store, asked);
  const { id } = changes;
  const before = changes === asked ? undefined : findKnownTask(store, id);
  const edit = { ...editOf(store, changes), ...shown };
  let sent = changes;
  const send = async () => {
    if (ofNewest) {
      // With a signal, or it would share an older request that is still under way.
      const newest = await getTaskQuick(id, new AbortController().signal);
      if (!newest.success) return newest;
      const lists = ofNewest(withKnown(store, newest.task));
      if (!lists) return { success: false, status: 409, code: OUTDATED } as const;
      sent = { ...changes, ...lists, id };
    }
    return updateTask(sent);
  };
  const answer = await taskEdits.addEdit(id, edit).save(send, (answered) => {
    const { task, recurring_next_task: next, recurring_next_task_users: people = [] } = answered;
    const { recurring_task_taken_back: taken } = answered;
    const changed = { ...edit, ...confirmedFields(sent, task) };
    store.batch(() => {
      patchTask(store, id, changed);
      moveSubtasksAlong(store, new Map([[id, changed]]));
      if (taken) forgetTask(store, taken.id);
      if (!next) return;
      store.setItemFn('tasks', (tasks) => addMissing(tasks, [next]));
      store.setItemFn('taskUsers', (rows) => addMissing(rows, people));
    });
    return changed;
  });
  if (answer.success && changes.status) announceStatus([{ id, status: changes.status }]);
  if (answer.success && before) {
    const text = `Payout no longer approved: ${before.title}`;
    const changed = { ...edit, ...confirmedFields(changes, answer.task) };
    notify({ kind: 'undoable', text, undo: () => undoChange(store, before, changed) });
  }
  return answer;
}

/** Takes a change back that has ended the approval of a payout, and that end with it. */
async function undoChange(store: AppStore, before: Task, changed: TaskEdit): Promise<void> {
  const newest = await getTaskQuick(before.id, new AbortController().signal);
  const step = { before, changed, peopleBefore: [], peopleAfter: [] };
  const fields = newest.success ? undoneStep(step, { task: newest.task, people: [] }).fields : undefined;
  if (fields && Object.keys(fields).length === 0) {
    return notify({ kind: 'failure', text: 'The task has been changed since.' });
  }
  const answer = fields ? await changeTask(store, { id: before.id, ...fields }) : newest;
  if (!answer.success) notify({ kind: 'failure', text: answer.message || "That couldn't be undone. Try again." });
}

/** A change that ends the approval of a payout says so, where the person may send that: for others the server does it. */
export function withEndedApproval<Changes extends TaskChanges>(store: AppStore, changes: Changes): Changes {
  const { userData, statusLists } = store.now();
  const known = isOwner(userData) ? findKnownTask(store, changes.id) : undefined;
  if (!known || !endsApproval(taskEdits.apply(known.id, known), changes, statusLists)) return changes;
  return { ...changes, worker_payout_approved: false };
}

/** What the answer leaves out is as the page knows it. */
function withKnown(store: AppStore, answered: Task): Partial<Task> {
  const known = findKnownTask(store, answered.id);
  return { ...(known && withoutStandIns(known)), ...withoutStandIns(answered) };
}

/** What the record will hold after a change, as far as that can be told before the answer. */
export function editOf(store: AppStore, changes: Partial<TaskChanges>): TaskEdit {
  const { id: _, attachments: __, tags: ___, force_available: ____, ...fields } = changes;
  const { status } = changes;
  return {
    ...(status && {
      changed_status_at: serverNow(),
      changed_status_by: store.now().userData?.companyUser.id,
      is_on_hold: status === 'hold',
    }),
    ...(fields as TaskEdit),
  };
}
