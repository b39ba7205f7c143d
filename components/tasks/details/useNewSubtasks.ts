/*
 * Creates sub-tasks from titles that are first kept in unsentTexts, under a place made of the
 * parent's id and the new task's own id. send lets one attempt per place run at a time, and
 * sendNow makes the request, removes the kept title and puts the task into the store. A title
 * whose sending failed stays in the waiting list, to be retried or discarded. Attempts that were
 * left without an answer are taken up again on reconnecting and once the kept texts have been
 * read.
 */
import { useContext, useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { Task } from '#core/records/task.ts';
import type { NewTask } from '#core/records/taskForm.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { addMissing } from '#core/store/lists.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { createTaskOnce } from '#core/tasks/createTaskOnce.ts';
import { layOverTask } from '#core/tasks/layOverTask.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

type Parent = Pick<Task, 'id' | 'project_id'>;

/** Places of the titles that are being sent. */
const running = new SharedMap<true>();
registerPersonalState(running.clear);

/**
 * The space at the end keeps parents apart: without it, the places of 'a12' would also start with
 * the prefix of 'a1'.
 */
const startOf = (parentId: Task['id']) => `subtask of ${parentId} `;

/**
 * Sub-tasks that the server doesn't have yet. Their titles stay on this machine until then, and each keeps its id, so that
 * a lost answer makes no second one.
 */
export function useNewSubtasks(parent: Parent, onCreated: (task: Task) => void) {
  const store = useContext(StoreContext)!;
  const texts = useSyncExternalStore(unsentTexts.subscribe, unsentTexts.now);
  const sent = useSyncExternalStore(running.subscribe, running.now);
  const start = startOf(parent.id);

  const send = async (id: Task['id']): Promise<void> => {
    const place = start + id;
    // Covers this window only, such as a retry while the first attempt is under way. The lock
    // below covers the others.
    if (running.now().has(place)) return;
    running.set([place, true]);
    // Another window may be sending it.
    await (navigator.locks ? navigator.locks.request(place, () => sendNow(id, place)) : sendNow(id, place));
    running.set([place, undefined]);
  };
  const sendNow = async (id: Task['id'], place: string): Promise<void> => {
    // Read only once the lock is held: another window may have created the task meanwhile and
    // removed the title, and then there is nothing left to send.
    const kept = unsentTexts.now().get(place);
    if (!kept) return;
    const task: NewTask = {
      id,
      title: kept.text,
      project_id: parent.project_id,
      priority: 'regular',
      tags: [],
      due_date: '',
      users: [],
      attachments: [],
      parent_task_id: parent.id,
      child_task_id: false,
    };
    // The title that was tried is recorded as sent beside the kept text. That record is how an
    // attempt without an answer is recognised after a reload, and now gives the task back only
    // while it is there.
    const create = createTaskOnce({
      now: () => (unsentTexts.now().get(place)?.sent === undefined ? undefined : task),
      set: (tried) => unsentTexts.keep(place, { sent: tried?.title }),
    });
    const { outcome, answer } = await create(task);
    if (outcome !== 'done') return toastFailure(answer, 'Failed to create subtask');
    unsentTexts.remove(place);
    // One batch for both changes: the new task joins the list, and the parent is marked as having
    // sub-tasks.
    store.batch(() => {
      store.setItemFn('tasks', (tasks) => addMissing(tasks, [answer.task], false));
      layOverTask(store, parent.id, { child_task_id: true });
    });
    onCreated(answer.task);
    toastSuccess('Subtask created');
  };

  /** What was sent without an answer, perhaps before the page was loaded, is sent again by itself. */
  const finish = () => {
    // Titles without a recorded attempt are passed over and wait for the person to retry them.
    for (const [place, { sent: tried }] of unsentTexts.now()) {
      if (tried !== undefined && place.startsWith(start)) void send(place.slice(start.length));
    }
  };
  useReconnect(finish);
  const finishLeft = useEffectEvent(finish);
  // The kept texts have to be read first, or there would be nothing to go through. It runs again
  // when the hook is given another parent.
  useEffect(() => void unsentTexts.whenRead().then(() => finishLeft()), [start]);

  return {
    /** The latest first. */
    waiting: [...texts]
      .flatMap(([place, { text }]) =>
        place.startsWith(start) ? [{ id: place.slice(start.length), title: text, isRunning: sent.has(place) }] : [],
      )
      .toReversed(),
    create(title: string) {
      // The title is kept before send is called, because sendNow takes it from there and returns
      // at once if it finds none.
      const id = makeUuid();
      unsentTexts.keep(start + id, { text: title });
      void send(id);
    },
    retry: send,
    discard: (id: Task['id']) => unsentTexts.remove(start + id),
  };
}
