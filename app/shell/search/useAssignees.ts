import { useEffect, useState } from 'react';
import { debounce } from '#components/hooks/debounce.ts';
import { toastFailure } from '#core/feedback/toastFailure.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { saveTaskProgress } from '#core/services/taskPeople.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';

const PAUSE_MS = 1000;

/** Company user ids to whether they are to be on the task. */
type Picks = ReadonlyMap<number, boolean>;
const NO_PICKS: Picks = new Map();

/**
 * Who is assigned to a task, with picks shown at once. A burst of them is saved as one, even when the row goes away
 * before its end, and one save waits for the other.
 */
export function useAssignees(taskId: Task['id']) {
  const { getCurrentContext, setItemFn } = useAppContext();
  const [picks, setPicks] = useState(NO_PICKS);
  const stored = useSelect('taskUsers', (rows) => assignedTo(taskId, rows));

  const save = async (picked: Picks) => {
    // Laid over the newest list: somebody else may have changed it meanwhile.
    const assigned_users = withPicks(assignedTo(taskId, await getCurrentContext('taskUsers')), picked);
    const answer = await saveTaskProgress({ task_id: taskId, assigned_users });
    if (answer.success) {
      setItemFn('taskUsers', (rows) => [...rows.filter(({ task_id }) => !sameId(task_id, taskId)), ...answer.users]);
    } else toastFailure(answer, "The assignees couldn't be saved. Try again in a moment.");
    setPicks((now) => (now === picked ? NO_PICKS : now)); // newer ones hold these as well
  };
  const [saveSoon] = useState(() => debounce(inTurn(save), PAUSE_MS));
  useEffect(() => saveSoon.flush, [saveSoon]);

  const assigned = withPicks(stored, picks);
  return {
    assigned,
    toggle(id: number) {
      const next = new Map(picks).set(id, !assigned.includes(id));
      setPicks(next);
      saveSoon(next);
    },
  };
}

/** Each run waits for the one before it. */
function inTurn(run: (picked: Picks) => Promise<void>) {
  let last = Promise.resolve();
  return (picked: Picks) => {
    const save = () => run(picked);
    last = last.then(save, save);
  };
}

const assignedTo = (taskId: Task['id'], rows: readonly TaskUser[]) =>
  rows.filter((row) => sameId(row.task_id, taskId) && row.role !== 'owner').map((row) => row.company_user_id);

function withPicks(assigned: readonly number[], picks: Picks): number[] {
  const added = [...picks].flatMap(([id, isOn]) => (isOn && !assigned.includes(id) ? [id] : []));
  return [...assigned.filter((id) => picks.get(id) !== false), ...added];
}
