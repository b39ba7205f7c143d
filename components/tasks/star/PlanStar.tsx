/*
 * Draws the star that plans a task for today and carries out the press. What it shows comes from
 * the person's own row among the store's task users, except while a press is being handled, when
 * the wanted state stands in for it. A press goes through plan, which turns away outsiders, gets a
 * row by joining the task if there is none, and then writes or clears the row's day. The check has
 * to come before the join, because joining already changes who is on the task.
 */
import { Star } from 'lucide-react';
import { useContext, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { dayIn } from '#core/lib/time.ts';
import { isPlannedByToday } from '#core/planning/attention.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { StoreContext, useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { markTask } from '#core/tasks/ownMarks.ts';
import { ConfirmDialog } from '#ui/dialogs/ConfirmDialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { assignPeople } from '../people/assignPeople.ts';
import { peopleOn } from '../people/taskPeople.ts';
import { isOutside } from '../people/useMayAssign.ts';
import { beginOwnStep } from '../undo/beginOwnStep.ts';

const tellOutsider = () =>
  openDialog((close) => (
    <ConfirmDialog title="Not Available!" cancelLabel="Ok" close={close}>
      You are not project user.
    </ConfirmDialog>
  ));

interface PlanStarProps {
  readonly task: Pick<Task, 'id' | 'title' | 'project_id'>;
}

/** Puts a task on the person's own plan for today, or takes it off. */
export function PlanStar({ task: { id: taskId, title, project_id } }: PlanStarProps) {
  const store = useContext(StoreContext)!;
  const { getCurrentContext, setItem } = useAppContext();
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const ofMine = (people: readonly TaskUser[]) => people.find((row) => sameId(row.company_user_id, me));
  const own = useSelect('taskUsers', (rows) => ofMine(peopleOn(taskId, rows)));
  /** Shown while the server is asked for it. */
  const [wanted, setWanted] = useState<boolean>();
  // A press shows its result at once; when wanted is undefined again, the stored row decides, so a
  // refused change falls back by itself.
  const isPlanned = wanted ?? isPlannedByToday(own);

  /** Only who is on a task can plan it. */
  const join = async () => {
    const answer = await assignPeople(store, taskId, new Map([[me!, true]]));
    // Success alone is not enough: the person's own row must be among the returned users, since
    // plan needs it for the mark.
    const joined = answer.success ? ofMine(answer.users) : undefined;
    if (!joined) toastFailure({ ...answer, message: '' }, 'You are not assigned to this task');
    return joined;
  };

  const plan = async (isWanted: boolean) => {
    const project = (await getCurrentContext('projects')).find(({ id }) => sameId(id, project_id));
    // Holds for planning only, so somebody who has left the project can still take the task off
    // their day. The dialog is not awaited, which lets the star stop being busy while the notice
    // is open.
    if (isWanted && isOutside(project, me!)) return void tellOutsider();
    const row = own ?? (await join());
    if (!row) return;
    // Begun before the mark is written; the offer itself is made only after a successful save that
    // replaced another day. A row planned for tomorrow gets one, a row without a day does not.
    const offerUndo = beginOwnStep(store, [taskId]);
    const answer = await markTask(store, row, 'next_work_day', isWanted ? dayIn(0) : null);
    if (!answer.success) return toastFailure(answer, "The plan couldn't be saved. Try again in a moment.");
    if (!isWanted) setItem('selectedTaskUserId', row.id);
    else if (row.next_work_day) offerUndo(new Map(), () => 'Planned for Today'); // the star doesn't bring the other day back
  };

  const label = isPlanned ? 'Remove from today' : 'Plan for today';
  return (
    <HoverTooltip text={label}>
      <button
        type="button"
        className="tlm-btn btn-ghost btn-icon btn-sm text-warning-ink"
        aria-label={rowLabel(label, title)}
        aria-busy={wanted !== undefined}
        onClick={async () => {
          // Presses during a running one are dropped, because they would be judged by the wanted
          // state and not by a stored one.
          if (wanted !== undefined) return;
          setWanted(!isPlanned);
          await plan(!isPlanned);
          setWanted(undefined);
        }}
      >
        <Star className={`tlm-i ${isPlanned ? 'fill-warning' : 'task-star'}`} />
      </button>
    </HoverTooltip>
  );
}
