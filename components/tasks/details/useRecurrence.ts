/*
 * Holds the recurrence being edited over the one stored in the task, and saves it. type only
 * changes the edited copy, while choose changes it and saves at once. save checks the number,
 * skips what is stored or already on its way, and sends the rest in the task's own turn. On
 * success the store is patched and the edited copy dropped; on refusal the copy stays, so that
 * nothing typed is lost.
 */
import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { deleteTaskRecurrence, setTaskRecurrence } from '#core/services/taskRecurrence.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { TaskData } from '../open/taskData.ts';
import { findIntervalError, isSameRecurrence, type Recurrence, recurrenceOf } from './recurrence.ts';

/** When a task comes again, with what the person has chosen or typed since it was saved. */
export function useRecurrence(taskData: TaskData) {
  const { id: taskId } = taskData;
  const store = useContext(StoreContext)!;
  const stored = recurrenceOf(taskData);
  // Undefined means that nothing is being edited, and the stored recurrence shows through.
  const [edited, setEdited] = useState<Recurrence>();
  const [problem, setProblem] = useState<'refused' | 'invalid'>();
  const current = edited ?? stored;
  /** The latest that is on its way. */
  const sent = useRef<Recurrence>(undefined);

  const save = async (wanted = current): Promise<void> => {
    const isInvalid = findIntervalError(wanted) !== undefined;
    setProblem(isInvalid ? 'invalid' : undefined);
    if (isInvalid) return;
    if (sent.current && isSameRecurrence(wanted, sent.current)) return;
    // Counts only while nothing is on its way. Otherwise going back to the stored choice has to be
    // sent too, or the earlier request would win.
    if (!sent.current && isSameRecurrence(wanted, stored)) return setEdited(undefined);
    sent.current = wanted;
    // The typed text becomes what is sent: '5' turns into 5, and an empty field into null, where
    // Number('') would give 0.
    const settings = {
      ...wanted,
      recurrence_interval: wanted.recurrence_interval === '' ? null : Number(wanted.recurrence_interval),
    };
    const answer = await inOwnTurn(`recurrence ${taskId}`, () =>
      wanted.recurrence_type ? setTaskRecurrence(taskId, settings) : deleteTaskRecurrence(taskId),
    );
    // Compared by identity: if a later save has taken this place, its mark must stay.
    if (sent.current === wanted) sent.current = undefined;
    if (!answer.success) {
      setProblem('refused');
      return toastFailure(answer, 'Failed to save recurrence settings');
    }
    const { recurrence_group_id } = (answer.task ?? {}) as Partial<Task>;
    patchTask(store, taskId, {
      ...settings,
      recurrence_active: wanted.recurrence_type !== null,
      ...(recurrence_group_id && { recurrence_group_id }),
    });
    // What was typed on while the request ran differs from wanted and is kept.
    setEdited((now) => (now && isSameRecurrence(now, wanted) ? undefined : now));
  };

  // A key may lead elsewhere before the field is left.
  const leave = useEffectEvent(() => edited && void save());
  // Saves on unmount what is still being edited; the effect event sees the values of the latest
  // render.
  useEffect(() => () => void leave(), []);

  return {
    current,
    /** What was typed can't be sent. */
    error: problem === 'invalid' ? findIntervalError(current) : undefined,
    isRefused: problem === 'refused',
    type: (changes: Partial<Recurrence>) => setEdited({ ...current, ...changes }),
    // The new value is handed to save directly, because current still holds the old one until the
    // next render.
    choose(changes: Partial<Recurrence>) {
      const wanted = { ...current, ...changes };
      setEdited(wanted);
      void save(wanted);
    },
    // Wrapped so that an event passed by a caller isn't taken for the wanted recurrence.
    save: () => save(),
  };
}
