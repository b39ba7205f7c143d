/*
 * Gathers what the chat needs of the open task from three places: owner, status and due date from
 * its working data, its people from the store, and the deletion time from the saved record. The
 * object is memoised on those parts, so it stays the same one until a part changes. Both callbacks
 * write to the store under the id of the open task.
 */
import { useCallback, useContext, useMemo } from 'react';
import type { ChatTask } from '#components/chat/chatContext.ts';
import type { TaskUser } from '#core/records/task.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { useOpenTask } from '../open/openTask.ts';
import { peopleOn, withPeopleOn } from '../people/taskPeople.ts';

/** What the chat of the open task knows of it, and changes by itself. */
export function useChatTask() {
  const store = useContext(StoreContext)!;
  const { openTaskId: id, taskData, saved } = useOpenTask();
  const users = useSelect('taskUsers', (rows) => peopleOn(id, rows));
  const { owner, status, due_date: dueDate } = taskData;
  // The saved record decides this, since taskData can be read before there is one.
  const isKnown = saved !== undefined;
  const deletedAt = saved?.deleted_at;
  return {
    /** None until everything about the task is known. */
    chatTask: useMemo<ChatTask | undefined>(
      () => (isKnown ? { id, owner, due_date: dueDate || null, status, users, deleted_at: deletedAt } : undefined),
      [isKnown, id, owner, dueDate, status, users, deletedAt],
    ),
    setDueDate: useCallback((day: string | null) => patchTask(store, id, { due_date: day }), [store, id]),
    onFollowTask: useCallback(
      (people: readonly TaskUser[]) => store.setItemFn('taskUsers', (rows) => withPeopleOn(id, people, rows)),
      [store, id],
    ),
  };
}
