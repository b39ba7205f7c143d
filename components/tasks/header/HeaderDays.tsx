import { Calendar, CalendarClock } from 'lucide-react';
import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { daysUntil, readDay } from '#core/lib/time.ts';
import { scheduleTask } from '#core/services/taskPlanning.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useOpenTask } from '../open/openTask.ts';
import { peopleOn } from '../people/taskPeople.ts';
import { DayChip } from './DayChip.tsx';

export function DueDate() {
  const { taskData, handleAutoUpdateTask } = useOpenTask();
  const { due_date } = taskData;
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
  const { updateItem } = useAppContext();
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const stored = useSelect(
    'taskUsers',
    (rows) => peopleOn(id, rows).find((row) => sameId(row.company_user_id, me))?.next_work_day,
  );
  /** Shown while the server is told. */
  const [wanted, setWanted] = useState<string>();
  const day = wanted ?? readDay(stored)?.format('YYYY-MM-DD') ?? '';

  const schedule = async (next: string) => {
    setWanted(next);
    const answer = await inOwnTurn(`schedule ${id}`, () => scheduleTask(id, next || null));
    if (answer.success) updateItem('taskUsers', answer.task_user);
    else toastFailure(answer, "Couldn't update work date");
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
