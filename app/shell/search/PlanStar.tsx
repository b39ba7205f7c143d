import { Star } from 'lucide-react';
import { useState } from 'react';
import { HoverTooltip } from '#components/overlay/HoverTooltip.tsx';
import { toastFailure } from '#core/feedback/toastFailure.ts';
import { sameId } from '#core/lib/sameId.ts';
import { now } from '#core/lib/time.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { saveTaskProgress } from '#core/services/taskPeople.ts';
import { setTaskNextWorkDay } from '#core/services/taskPlanning.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';

const today = () => now().format('YYYY-MM-DD');

/** Puts a task on the person's own plan for today, or takes it off. */
export function PlanStar({ taskId }: { readonly taskId: Task['id'] }) {
  const { addItems, getCurrentContext, setItem, updateItem } = useAppContext();
  const [isBusy, setIsBusy] = useState(false);
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const isOwn = (row: TaskUser) => sameId(row.task_id, taskId) && sameId(row.company_user_id, me);
  const day = useSelect('taskUsers', (rows) => rows.find(isOwn)?.next_work_day);
  const isPlanned = !!day && day <= today();

  /** Only who is on a task can plan it. The request takes the whole list, so the others stay on it. */
  const join = async (rows: readonly TaskUser[]) => {
    const others = rows.filter(({ task_id, role }) => sameId(task_id, taskId) && role !== 'owner');
    const assigned_users = [me, ...others.map(({ company_user_id }) => company_user_id)];
    const answer = await saveTaskProgress({ task_id: taskId, assigned_users });
    const own = answer.success ? answer.users.find(isOwn) : undefined;
    if (answer.success && own) addItems('taskUsers', answer.users);
    else toastFailure({ ...answer, message: '' }, 'You are not assigned to this task');
    return own;
  };

  const toggle = async () => {
    const rows = await getCurrentContext('taskUsers');
    const own = rows.find(isOwn) ?? (await join(rows));
    if (!own) return;
    const answer = await setTaskNextWorkDay(own.id, isPlanned ? null : today());
    if (!answer.success) return toastFailure(answer, "The plan couldn't be saved. Try again in a moment.");
    updateItem('taskUsers', answer.task_users);
    if (isPlanned) setItem('selectedTaskUserId', own.id);
  };

  const label = isPlanned ? 'Remove from today' : 'Plan for today';
  return (
    <HoverTooltip text={label}>
      <button
        type="button"
        className="tlm-btn btn-ghost btn-icon btn-sm text-warning-ink"
        aria-label={label}
        aria-busy={isBusy}
        onClick={async () => {
          if (isBusy) return;
          setIsBusy(true);
          await toggle();
          setIsBusy(false);
        }}
      >
        <Star className={`tlm-i ${isPlanned ? 'fill-warning' : 'task-star'}`} />
      </button>
    </HoverTooltip>
  );
}
