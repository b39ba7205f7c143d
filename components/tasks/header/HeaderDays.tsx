/*
 * Puts two days of the open task into the same chip. The due date belongs to the task and is saved
 * with its other fields; the next work date is read from the person's own taskUsers row and saved
 * through planTask.
 */
import { Calendar, CalendarClock } from 'lucide-react';
import { useContext, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { daysUntil, readDay } from '#core/lib/time.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { planTask } from '#core/tasks/ownMarks.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useOpenTask } from '../open/openTask.ts';
import { peopleOn } from '../people/taskPeople.ts';
import { DayChip } from './DayChip.tsx';

export function DueDate() {
  const { taskData, handleAutoUpdateTask } = useOpenTask();
  const { due_date } = taskData;
  // No due date counts as 1, which gives the plain tone: below 0 is danger, 0 is warning.
  const days = daysUntil(due_date) ?? 1;
  return (
    <DayChip
      Icon={Calendar}
      label="Due date"
      day={due_date}
      hint={due_date ? 'Due date' : 'Set due date'}
      tone={days < 0 ? 'danger' : days === 0 ? 'warning' : 'plain'}
      onChange={(day) => void handleAutoUpdateTask('due_date', day)}
    />
  );
}

/** The person's own plan for the task, which nobody else sees. */
export function NextWorkDate() {
  const { openTaskId: id } = useOpenTask();
  const store = useContext(StoreContext)!;
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const stored = useSelect(
    'taskUsers',
    (rows) => peopleOn(id, rows).find((row) => sameId(row.company_user_id, me))?.next_work_day,
  );
  /** Shown while the person gets onto the task. */
  const [wanted, setWanted] = useState<string>();
  // A wanted empty text still wins over the stored day, because ?? passes over null and undefined
  // alone; so a cleared day goes from the chip at once.
  const day = wanted ?? readDay(stored)?.format('YYYY-MM-DD') ?? '';

  const schedule = async (next: string) => {
    setWanted(next);
    const answer = await planTask(store, id, next || null);
    if (!answer.success) toastFailure(answer, "Couldn't update work date");
    // If a second day is picked while the first is being saved, the first answer finds another day
    // wanted and leaves it shown.
    setWanted((now) => (now === next ? undefined : now));
  };
  return (
    <DayChip
      Icon={CalendarClock}
      label="Next work date"
      day={day}
      hint={`${day ? 'Your' : 'Set a'} next work date — when you plan to pick this up`}
      onChange={schedule}
    />
  );
}
