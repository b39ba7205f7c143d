/*
 * Keeps the titles of new sub-tasks until the server has created them, and sends each under an id
 * chosen beforehand. A title is first kept under a place made of its parent's id and its own, then
 * sent by that place, and removed after a success. Its sent mark tells a title that was never
 * tried from one whose answer is missing. The running requests are held in a shared map, so a view
 * can show them and a second call can join the first.
 */
import type { ServiceResult } from '#core/records/result.ts';
import type { Task } from '#core/records/task.ts';
import type { NewTask } from '#core/records/taskForm.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { createTaskOnce } from '#core/tasks/createTaskOnce.ts';
import { listNewTask } from '#core/tasks/listNewTask.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { statusOfNewTask } from '#core/tasks/statusOfNewTask.ts';

type Parent = Pick<Task, 'id' | 'project_id'>;
type Sending = Promise<ServiceResult<{ readonly task: Task }> | undefined>;

/**
 * Holds the running request of each place. An entry exists only while its request runs, which is
 * how a view tells a spinner from a title that waits.
 */
const underWay = new SharedMap<Sending>();
registerPersonalState(underWay.clear);

/**
 * Sub-tasks that the server doesn't have yet. Their titles stay on this machine until then, and each keeps its id, so that
 * a lost answer makes no second one.
 */
export const newSubtasks = {
  subscribeToSending: underWay.subscribe,
  sending: underWay.now,

  /** The latest first. */
  of(parentId: Task['id'], texts = unsentTexts.now()) {
    // Texts of other kinds live in the same store. For those partsAt gives nothing, the parent is
    // then undefined, and the entry is dropped.
    const all = [...texts].flatMap(([place, { text, sent }]) => {
      const [parent, id = ''] = partsAt('newSubtask', place) ?? [];
      return parent === parentId ? [{ place, id, title: text, isUnanswered: sent !== undefined }] : [];
    });
    return all.toReversed();
  },

  // Stores the text without a sent mark, so it counts as not yet tried. The project is stored with
  // it, because a later send knows only the place.
  keep({ id: parentId, project_id }: Parent, id: Task['id'], title: string): string {
    const place = placeOf('newSubtask', parentId, id);
    unsentTexts.keep(place, { text: title, data: { project_id: project_id ?? '' } });
    return place;
  },

  /** Once at a time, also of several windows. Resolves to nothing when another one was quicker. */
  send(store: AppStore, place: string): Sending {
    // A second call in this window gets the promise of the first, so both callers receive the same
    // answer.
    const before = underWay.now().get(place);
    if (before) return before;
    const begin = () => create(store, place);
    // The lock bears the name of the place and makes other windows wait their turn. Browsers offer
    // locks only in secure contexts; without them just the map above guards, and only within this
    // window. The entry is cleared after a failure as well, or no retry could ever start.
    const sending = Promise.resolve(navigator.locks ? navigator.locks.request(place, begin) : begin()).finally(() =>
      underWay.set([place, undefined]),
    );
    // The cleanup above runs in a later microtask at the earliest, so it can't come before this
    // entry is set.
    underWay.set([place, sending]);
    return sending;
  },

  /** Finishes what was sent without an answer, perhaps before the program was closed. */
  async sendLeft(store: AppStore): Promise<void> {
    // Titles without a sent mark are left alone, as they were never tried.
    const left = [...unsentTexts.now()].filter(
      ([place, { sent }]) => sent !== undefined && partsAt('newSubtask', place),
    );
    await Promise.all(left.map(([place]) => newSubtasks.send(store, place)));
  },
};

async function create(store: AppStore, place: string): Sending {
  // Read only now, when the lock is held. If another window has created the task in the meantime,
  // its text is gone and there is nothing to send.
  const kept = unsentTexts.now().get(place);
  const [parentId = '', id = ''] = partsAt('newSubtask', place) ?? [];
  if (!kept) return undefined;
  const project_id = String(kept.data?.project_id ?? '');
  const task: NewTask = {
    id,
    title: kept.text,
    project_id,
    status: statusOfNewTask(store, project_id),
    priority: 'regular',
    tags: [],
    due_date: '',
    users: [],
    attachments: [],
    parent_task_id: parentId,
    child_task_id: false,
  };
  // The record of an attempt is the sent mark beside the text, not a variable, so it can outlast
  // this call. While the mark is missing, now reports no earlier attempt; otherwise it gives the
  // task built above, with the same id.
  const createOnce = createTaskOnce({
    now: () => (unsentTexts.now().get(place)?.sent === undefined ? undefined : task),
    set: (tried) => unsentTexts.keep(place, { sent: tried?.title }),
  });
  const { answer } = await createOnce(task);
  // The text stays after a failure, so the user can try again under the same id or discard it.
  if (!answer.success) return answer;
  unsentTexts.remove(place);
  store.batch(() => {
    listNewTask(store, answer);
    patchTask(store, parentId, { child_task_id: true });
  });
  return answer;
}
