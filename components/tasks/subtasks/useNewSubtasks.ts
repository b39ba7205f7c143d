/*
 * Connects the kept titles of new sub-tasks with a view: it lists those of one parent and creates,
 * retries or discards them. It follows both the texts and the running requests, so the list
 * changes as soon as either does. Titles that were sent without an answer are sent again when the
 * view opens and after a reconnect.
 */
import { useContext, useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { Task } from '#core/records/task.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { newSubtasks } from './newSubtasks.ts';

/** The sub-tasks of a task that are still to be created. */
export function useNewSubtasks(parent: Pick<Task, 'id' | 'project_id'>, onCreated: (task: Task) => void) {
  const store = useContext(StoreContext)!;
  const texts = useSyncExternalStore(unsentTexts.subscribe, unsentTexts.now);
  const sending = useSyncExternalStore(newSubtasks.subscribeToSending, newSubtasks.sending);

  const send = async (place: string) => {
    const answer = await newSubtasks.send(store, place);
    // No answer means that the text was already gone when its turn came, so there is nothing to
    // report.
    if (!answer) return;
    if (!answer.success) return toastFailure(answer, 'Failed to create subtask');
    onCreated(answer.task);
    toastSuccess('Subtask created');
  };
  // A title that was never sent is not touched here and waits for the user to try again.
  const finish = () => {
    for (const { place, isUnanswered } of newSubtasks.of(parent.id)) if (isUnanswered) void send(place);
  };
  useReconnect(finish);
  // Lets the effect below run only once and still use the parent and store of the latest render.
  const finishLeft = useEffectEvent(finish);
  // The stored texts must have been read first, or those left from an earlier session could be
  // missed.
  useEffect(() => void unsentTexts.whenRead().then(() => finishLeft()), []);

  return {
    waiting: newSubtasks.of(parent.id, texts).map((one) => ({ ...one, isRunning: sending.has(one.place) })),
    // The title is kept before it is sent, so a failed or interrupted request can't lose it.
    create: (title: string) => void send(newSubtasks.keep(parent, makeUuid(), title)),
    retry: send,
    discard: (place: string) => unsentTexts.remove(place),
  };
}
