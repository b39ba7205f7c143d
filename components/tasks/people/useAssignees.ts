import { useEffect, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { debounce } from '#ui/hooks/debounce.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { assignedAmong, peopleOn, withPicks, type Picks } from './taskPeople.ts';
import { useAssign } from './useAssign.ts';

const PAUSE_MS = 1000;
const NO_PICKS: Picks = new Map();

/**
 * Who is assigned to a task, with picks shown at once. A burst of them is saved as one, even when the row goes away
 * before its end.
 */
export function useAssignees(taskId: Task['id']) {
  const assign = useAssign(taskId);
  const [picks, setPicks] = useState(NO_PICKS);
  const stored = useSelect('taskUsers', (rows) => assignedAmong(peopleOn(taskId, rows)));

  const save = async (picked: Picks) => {
    const answer = await assign(picked);
    if (!answer.success) toastFailure(answer, "The assignees couldn't be saved. Try again in a moment.");
    setPicks((now) => (now === picked ? NO_PICKS : now)); // later picks include these
  };
  const [saveSoon] = useState(() => debounce(save, PAUSE_MS));
  useEffect(() => saveSoon.flush, [saveSoon]);
  const isSaving = picks.size > 0;
  useEffect(() => {
    if (!isSaving) return;
    // Who leaves the page at once is asked, while the picks are on their way.
    const holdWindow = (event: Event) => {
      saveSoon.flush();
      event.preventDefault();
    };
    window.addEventListener('beforeunload', holdWindow);
    return () => window.removeEventListener('beforeunload', holdWindow);
  }, [isSaving, saveSoon]);

  const assigned = withPicks(stored, picks);
  return {
    assigned,
    toggle(id: number, isAtOnce = false) {
      const next = new Map(picks).set(id, !assigned.includes(id));
      setPicks(next);
      saveSoon(next);
      if (isAtOnce) saveSoon.flush();
    },
  };
}
